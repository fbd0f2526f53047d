import { MathUtils, Vector3, type PerspectiveCamera } from 'three'
import { OrbitControls } from 'three/examples/jsm/controls/OrbitControls.js'
import { orbitControlDefaults } from '@/shared/robot/constants'
import type { Pose } from '@/shared/wire/robot'
import { viewFrame } from './view-frame'

const FRONT = [4.5, 0, 0] as const
/** The eye looks at a point above the arm's base. */
export const ABOVE_BASE = 0.5
const ZOOM_STEP = 0.9

/** Hears the frame of the view, and the distance in m. */
export type OnTurn = (frame: Pose, distance: number) => void

/** The camera, which a finger leads round the arm. */
export class Eye {
  private controls!: OrbitControls

  constructor(
    private camera: PerspectiveCamera,
    private canvas: HTMLElement,
    private onTurn: OnTurn,
  ) {
    this.stand([0, 0, 1])
  }

  /** Turns the picture so that `up` points up: the controls ask only once. */
  stand(up: readonly number[]) {
    if (this.controls && this.camera.up.equals(new Vector3(...up))) return
    const canTurn = this.controls?.enableRotate ?? true
    const { enablePan, rotateSpeed, zoomSpeed, minDistance, maxDistance } = orbitControlDefaults
    this.controls?.dispose()
    this.camera.up.fromArray(up)
    this.controls = new OrbitControls(this.camera, this.canvas)
    Object.assign(this.controls, { enablePan, rotateSpeed, zoomSpeed, minDistance, maxDistance })
    this.controls.minPolarAngle = this.controls.maxPolarAngle = Math.PI / 2 // it stays level
    const tell = () =>
      this.onTurn(viewFrame(this.camera.position.toArray(), up), this.controls.getDistance())
    this.controls.addEventListener('change', tell)
    this.toFront(canTurn)
    tell() // an eye that has only tilted makes no event
  }

  toFront(canTurn: boolean) {
    this.controls.enableRotate = canTurn
    this.camera.position.set(...FRONT)
    this.controls.update()
  }

  /** Takes in the arm, upright or stretched out to a side, and not much more. */
  frame(reach: number) {
    const [distance] = FRONT
    const height = Math.max(reach - ABOVE_BASE, (0.8 * reach) / this.camera.aspect)
    this.camera.fov = MathUtils.radToDeg(2 * Math.atan(height / distance))
    this.camera.updateProjectionMatrix()
  }

  nearer() {
    this.controls.dollyIn(ZOOM_STEP)
  }

  farther() {
    this.controls.dollyOut(ZOOM_STEP)
  }

  release() {
    this.controls.dispose()
  }
}
