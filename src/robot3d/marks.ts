/*
 * Builds the three.js objects that mark coordinate frames: solid arrows, with or without letters,
 * and dashed lines for the base. One table of axes gives the builders their colours and unit
 * directions, so its vectors must be copied before any arithmetic. The lettered mark starts from
 * the plain one and adds sprites, whose pictures are drawn on a canvas and so need a document.
 */
import {
  BufferGeometry,
  CanvasTexture,
  ConeGeometry,
  CylinderGeometry,
  Group,
  Line,
  LineDashedMaterial,
  Mesh,
  MeshBasicMaterial,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
  SRGBColorSpace,
  Vector3,
} from 'three'

const AXES = [
  { name: 'X', color: '#e5382c', direction: new Vector3(1, 0, 0) },
  { name: 'Y', color: '#18a558', direction: new Vector3(0, 1, 0) },
  { name: 'Z', color: '#2b6be4', direction: new Vector3(0, 0, 1) },
]
const UPRIGHT = new Vector3(0, 1, 0) // how the renderer's cones and cylinders stand

/** A frame: for each axis an arrow that is one metre long. */
export function frameMark() {
  const frame = new Group()
  for (const { color, direction } of AXES) {
    const material = new MeshBasicMaterial({ color })
    const shaft = new Mesh(new CylinderGeometry(0.025, 0.025, 0.8, 12), material)
    const tip = new Mesh(new ConeGeometry(0.08, 0.24, 20), material)
    // Both shapes are centred on their own origin: the shaft spans 0 to 0.8 and the tip 0.76 to 1,
    // sinking slightly into the shaft.
    shaft.position.y = 0.4
    tip.position.y = 0.88
    const arrow = new Group().add(shaft, tip)
    arrow.quaternion.setFromUnitVectors(UPRIGHT, direction)
    frame.add(arrow)
  }
  const origin = new MeshBasicMaterial({ color: AXES[2].color })
  return frame.add(new Mesh(new SphereGeometry(0.08, 16, 12), origin))
}

/** A frame whose axes bear their names. */
export function namedFrameMark() {
  const frame = frameMark()
  for (const { name, color, direction } of AXES) {
    const letter = new Sprite(new SpriteMaterial({ map: letterTexture(name, color) }))
    letter.material.depthTest = false
    // At 1.25 and with a size of 0.42 the letter starts at about 1.04, just clear of the arrow's
    // end at 1.
    letter.position.copy(direction).multiplyScalar(1.25)
    letter.scale.setScalar(0.42)
    frame.add(letter)
  }
  return frame
}

function letterTexture(name: string, color: string) {
  return canvasTexture(64, (context) => {
    Object.assign(context, { font: 'bold 56px sans-serif', fillStyle: color })
    Object.assign(context, { textAlign: 'center', textBaseline: 'middle' })
    context.fillText(name, 32, 35)
  })
}

export function canvasTexture(size: number, draw: (context: CanvasRenderingContext2D) => void) {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = size
  draw(canvas.getContext('2d')!)
  const texture = new CanvasTexture(canvas)
  // Canvas colours are sRGB; taken as linear they would come out too light.
  texture.colorSpace = SRGBColorSpace
  return texture
}

/** Start, length, dash and gap in m: towards the eye dashes grow, so the farther ones must be longer. */
const X_PIECES = [
  [0, 0.4, 0.14, 0.11],
  [0.5, 0.6, 0.11, 0.1],
  [1.1, 0.4, 0.09, 0.07],
  [1.55, 0.33, 0.07, 0.06],
  [1.93, 0.44, 0.05, 0.04],
  [2.38, 1.1, 0.035, 0.03],
]
const [X, Y, Z] = AXES

/** The axes of the arm's base, as seen from the front. */
export function baseAxes() {
  const axes = new Group().add(
    ...X_PIECES.map((piece) => dashed(X, piece)),
    dashed(Y, [0, 2, 0.015, 0.01]),
    dashed(Z, [0, 2, 0.02, 0.011]),
  )
  // Z must stay the last child: the slice leaves it out, so that nearer things still hide it,
  // while X and Y are drawn over opaque objects of the default order 0.
  for (const line of axes.children.slice(0, -1) as ReturnType<typeof dashed>[]) {
    line.material.depthTest = false
    line.renderOrder = 1
  }
  return axes
}

function dashed({ color, direction }: (typeof AXES)[number], [start, length, dash, gap]: number[]) {
  // A piece [0.5, 0.6] runs from 0.5 to 1.1. The clone keeps the shared direction intact.
  const ends = [start, start + length].map((at) => direction.clone().multiplyScalar(at))
  const material = new LineDashedMaterial({ color, dashSize: dash, gapSize: gap })
  // Without the line distances the dashes would not show.
  return new Line(new BufferGeometry().setFromPoints(ends), material).computeLineDistances()
}
