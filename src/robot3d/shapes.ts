/*
 * Turns the descriptions of overlays into three.js objects. `overlayObject` picks the drawing by
 * the overlay's kind, and drawings that have a pose hand their object to `placedAt`. Geometries
 * and materials are made anew for each overlay, so whoever drops an object must dispose of them,
 * as `RobotScene.fill` does.
 */
import {
  BoxGeometry,
  BufferGeometry,
  CatmullRomCurve3,
  CircleGeometry,
  DoubleSide,
  EdgesGeometry,
  Euler,
  Group,
  LineBasicMaterial,
  LineSegments,
  Mesh,
  MeshBasicMaterial,
  MeshPhongMaterial,
  Points,
  PointsMaterial,
  SphereGeometry,
  Vector3,
  type Object3D,
} from 'three'
import { Line2 } from 'three/examples/jsm/lines/Line2.js'
import { LineGeometry } from 'three/examples/jsm/lines/LineGeometry.js'
import { LineMaterial } from 'three/examples/jsm/lines/LineMaterial.js'
import { frameMark, canvasTexture } from './marks'
import type { Overlay } from './overlays'

/** Frames are drawn 8 cm long. */
const MARK_SIZE = 0.08
const PLANE_RADIUS = 0.64

type Of<Kind> = Extract<Overlay, { kind: Kind }>

/**
 * The mapped type demands a drawing for each kind, so a new kind of overlay doesn't compile until
 * it has one here.
 */
const drawings: { [Kind in Overlay['kind']]: (overlay: Of<Kind>) => Object3D } = {
  disc({ pose, color, opacity }) {
    const disc = new Mesh(new CircleGeometry(PLANE_RADIUS, 64), glassMaterial(color, opacity))
    return placedAt(new Group().add(smallFrame(), disc), pose)
  },
  box({ pose, size: [x, y, z], color, opacity }) {
    const body = new BoxGeometry(x, y, z)
    const edges = new LineBasicMaterial({ color, transparent: true, opacity: 0.5 })
    const box = new Group().add(
      new Mesh(body, glassMaterial(color, opacity)),
      new LineSegments(new EdgesGeometry(body), edges),
    )
    // A box geometry is centred on its origin, so the pose is that of the box's middle, not of a
    // corner.
    return placedAt(box, pose)
  },
  sphere({ place, radius, opacity }) {
    // Without the depth test the sphere also shows where the arm is in front of it. The theme's
    // colour is read once, so a sphere keeps it until it is built again.
    const material = new MeshPhongMaterial({
      color: getComputedStyle(document.documentElement).getPropertyValue('--theme-color'),
      shininess: 5,
      specular: '#fff',
      transparent: true,
      opacity,
      depthWrite: false,
      depthTest: false,
    })
    const sphere = new Mesh(new SphereGeometry(radius, 64, 48), material)
    sphere.position.fromArray(place)
    return sphere
  },
  points({ places }) {
    // The size is in pixels, the same at any distance. The alpha test cuts off the square's
    // corners, which leaves round dots.
    const material = new PointsMaterial({
      map: dot(),
      alphaTest: 0.5,
      size: 11,
      sizeAttenuation: false,
    })
    return new Points(new BufferGeometry().setFromPoints(vectors(places)), material)
  },
  line({ places, isSmooth }) {
    const through = vectors(places)
    // The curve passes through the places themselves. Three places give 15 steps, thus 16 points.
    const way = isSmooth ? new CatmullRomCurve3(through).getPoints(5 * through.length) : through
    const material = new LineMaterial({ color: '#00b4cc', linewidth: 2.5 })
    return new Line2(new LineGeometry().setFromPoints(way), material)
  },
}

/**
 * The compiler can't see that the drawing found by `kind` fits this very overlay, hence the cast.
 */
export const overlayObject = (overlay: Overlay) => drawings[overlay.kind](overlay as never)

/**
 * Sets the place and turn outright, so the same object can be placed again and again. The order
 * 'ZYX' means Rz·Ry·Rx; the default order of three.js would turn poses with several angles
 * differently.
 */
export function placedAt(object: Object3D, [x, y, z, rx, ry, rz]: readonly number[]) {
  object.position.set(x, y, z)
  object.quaternion.setFromEuler(new Euler(rx, ry, rz, 'ZYX'))
  return object
}

export function smallFrame() {
  const frame = frameMark()
  frame.scale.setScalar(MARK_SIZE)
  return frame
}

/**
 * A pane writes no depth, so it can't hide what is drawn after it behind it. Both sides are drawn,
 * since a flat shape would vanish from the back.
 */
export const glassMaterial = (color: string, opacity: number) =>
  new MeshBasicMaterial({ color, opacity, transparent: true, depthWrite: false, side: DoubleSide })

const vectors = (places: readonly (readonly number[])[]) =>
  places.map(([x, y, z]) => new Vector3(x, y, z))

const dot = () =>
  canvasTexture(32, (context) => {
    context.fillStyle = '#0b0'
    context.arc(16, 16, 15, 0, 2 * Math.PI)
    context.fill()
  })
