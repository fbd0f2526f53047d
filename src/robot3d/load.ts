import {
  BoxGeometry,
  CylinderGeometry,
  LoadingManager,
  Mesh,
  MeshPhongMaterial,
  SphereGeometry,
  SRGBColorSpace,
  TextureLoader,
  Vector3,
} from 'three'
import { TDSLoader } from 'three/examples/jsm/loaders/TDSLoader.js'
import { departuresNow } from '@/link/api/departures'
import type { ModelParts } from './model'
import { readDescription, type Paint, type Shape, type Visual } from './urdf'

const MILLIMETRE = 0.001
const PACKAGE = /^package:\/\/([^/]+)\/(.*)$/

const models = new Map<string, Promise<ModelParts>>()

/**
 * Reads a robot's description and all that it names, once; what failed is tried again the next time. `packages` is
 * where its packages are.
 */
export function loadModel(address: string, packages: string) {
  const model = models.get(address) ?? readModel(address, packages)
  models.set(address, model)
  model.catch(() => models.delete(address))
  return model
}

/** Files that wait on a connection which has died with a link are asked for anew: a browser has only six to a box. */
async function readModel(address: string, packages: string) {
  for (;;) {
    const { signal } = departuresNow().life
    const model = await readFiles(address, packages, signal).catch((error) => {
      if (!signal.aborted) throw error
    })
    if (model && !signal.aborted) return model
  }
}

async function readFiles(
  address: string,
  packages: string,
  signal: AbortSignal,
): Promise<ModelParts> {
  const answer = await fetch(address, { signal })
  if (!answer.ok) throw new Error(`${address} answers ${answer.status}`)
  const description = readDescription(await answer.text())
  const addressOf = (file: string) => fileAddress(file, answer.url, packages)

  const loads = new LoadingManager()
  signal.addEventListener('abort', () => loads.abort())
  const haveArrived = new Promise<void>((resolve) => (loads.onLoad = resolve))
  loads.itemStart(address) // so that there is one, also for a robot without files
  const bodies: ModelParts['bodies'] = new Map()
  const bodyOf = async ({ shape, paint }: Visual) =>
    shape.kind === 'mesh'
      ? loadMesh(addressOf(shape.file), shape.scale, loads)
      : new Mesh(solid(shape), material(paint, addressOf, loads))
  const built = description.links
    .flatMap((link) => link.visuals)
    .map(async (visual) => bodies.set(visual, await bodyOf(visual)))
  loads.itemEnd(address)
  const outcomes = await Promise.allSettled(built) // a robot that lacks a cover is better than none
  if (outcomes.some(({ status }) => status === 'rejected')) models.delete(address)
  await haveArrived // textures, too
  return { description, bodies }
}

export function fileAddress(file: string, description: string, packages: string) {
  const [, name, rest] = PACKAGE.exec(file) ?? []
  if (!name) return new URL(file, description).href
  return packages.endsWith(name) ? `${packages}/${rest}` : `${packages}/${name}/${rest}`
}

/** Control boxes hold every mesh as a 3DS file in millimetres, also those that are named as others. */
async function loadMesh(address: string, scale: number[], loads: LoadingManager) {
  const mesh = await new TDSLoader(loads).loadAsync(address.replace(/\.dae$/i, '.3ds'))
  for (const part of mesh.children) {
    part.scale.multiplyScalar(MILLIMETRE)
    part.position.multiplyScalar(MILLIMETRE)
  }
  mesh.scale.multiply(new Vector3(...scale))
  return mesh
}

function solid(shape: Exclude<Shape, { kind: 'mesh' }>) {
  if (shape.kind === 'box') return new BoxGeometry(...shape.size)
  if (shape.kind === 'sphere') return new SphereGeometry(shape.radius, 48, 32)
  const { radius, length } = shape
  return new CylinderGeometry(radius, radius, length, 64).rotateX(Math.PI / 2) // they stand along z
}

function material(
  { rgba, texture }: Paint = {},
  addressOf: (file: string) => string,
  loads: LoadingManager,
) {
  const [red, green, blue, opacity] = rgba ?? [0.8, 0.8, 0.8, 1]
  const transparent = opacity < 1
  const result = new MeshPhongMaterial({ opacity, transparent, depthWrite: !transparent })
  result.color.setRGB(red, green, blue, SRGBColorSpace)
  if (texture) {
    result.map = new TextureLoader(loads).load(addressOf(texture))
    result.map.colorSpace = SRGBColorSpace
  }
  return result
}
