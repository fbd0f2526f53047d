import { Color, Group, Mesh, PlaneGeometry, Vector2, type Object3D } from 'three'
import { writeLog } from '@/host/log'
import { ARM, type ArmLook } from './arm'
import { Corner } from './corner'
import { dispose } from './dispose'
import { ABOVE_BASE, Eye, type OnTurn } from './eye'
import { Ground } from './ground'
import type { LayerName } from './layers'
import { lightingFor, Lights } from './lights'
import { baseAxes } from './marks'
import { MovingArm } from './moving-arm'
import type { Overlay } from './overlays'
import { overlayObject, glassMaterial, placedAt, smallFrame } from './shapes'
import { Stage } from './stage'

const BASE = -ABOVE_BASE
/** Poses are drawn somewhat lower than the arm. */
const POSES = -0.50425
/** A frame without a pose lies on the base plate. */
const PARKED = [0, 0, -0.52 - POSES, 0, 0, 0]

/** All that stands in the robot view. Nothing of it may get into reactive data. */
export class RobotScene {
  readonly arm = new MovingArm()
  readonly eye: Eye
  private stage: Stage
  private lights = new Lights()
  private ground = new Ground()
  private corner = new Corner()
  private axes = raised(BASE, baseAxes())
  private target = new Group().add(
    smallFrame(),
    new Mesh(new PlaneGeometry(0.64, 0.64), glassMaterial('#777777', 0.5)),
  )
  private layers: Record<LayerName, Group> = {
    machine: this.ground.plate,
    model: new Group().add(raised(BASE, this.arm.place), raised(POSES, this.arm.tcpPlace)),
    toolPosition: this.arm.spheres,
    phantom: raised(BASE, this.arm.ghostPlace),
    target: raised(POSES, this.target),
    line: raised(POSES),
    point: raised(POSES),
    box: raised(POSES),
    plane: raised(POSES),
  }

  constructor(place: HTMLElement, onTurn: OnTurn) {
    this.stage = new Stage(place, () => this.draw())
    const { scene, camera, renderer, glides } = this.stage
    const { machine: _onGround, toolPosition: _onFlange, ...layers } = this.layers
    scene.add(this.lights.sky, this.ground.root, this.axes, ...Object.values(layers))
    camera.add(this.lights.lamps)
    glides.push(...this.arm.glides)
    this.eye = new Eye(camera, renderer.domElement, (frame, distance) => {
      onTurn(frame, distance)
      this.changed()
    })
  }

  /** Turns the scene so that `up` points up. */
  stand(up: readonly number[]) {
    this.eye.stand(up)
    this.lights.sky.position.fromArray(up)
  }

  showArm(look: ArmLook, type: string, ghostColor?: string) {
    const { renderSettings } = look.parts.description
    writeLog(`机器人模型中渲染设置参数 ${JSON.stringify(renderSettings)}`)
    this.lights.set(lightingFor(type, renderSettings))
    this.arm.become(look, ghostColor)
  }

  /** To be called after any change. */
  changed() {
    this.stage.changed()
  }

  paintBackground(color: string) {
    this.stage.scene.background = new Color(color)
  }

  show(layer: LayerName, isShown: boolean) {
    this.layers[layer].visible = isShown
  }

  /** From the front in any frame; only in that of the view the eye can go round the arm. */
  lookIn(frame: string) {
    this.axes.visible = frame === 'Base'
    this.eye.toFront(frame === 'View')
  }

  /** Any list but one of six numbers is no pose. */
  placeTarget(pose: readonly number[]) {
    placedAt(this.target, pose.length === 6 ? pose : PARKED)
  }

  fill(layer: LayerName, overlays: readonly Overlay[]) {
    dispose(this.layers[layer])
    for (const overlay of overlays) this.layers[layer].add(overlayObject(overlay))
  }

  /** A JPEG of the view without previews, or of the arm alone in another posture. */
  picture(posture?: readonly number[]) {
    this.stage.ensureSize()
    const { camera, renderer } = this.stage
    const { model, phantom } = this.layers
    const wereVisible = [model.visible, phantom.visible]
    const shoot = () => {
      this.drawRoom()
      return photo(renderer.domElement)
    }

    phantom.visible = false
    if (posture) {
      model.visible = true
      camera.layers.set(ARM)
    }
    const image = posture ? this.arm.hold(posture, shoot) : shoot()
    camera.layers.set(0)
    ;[model.visible, phantom.visible] = wereVisible
    this.draw()
    return image
  }

  release() {
    this.eye.release()
    this.ground.release()
    this.corner.release()
    this.stage.release()
  }

  private draw() {
    const { scene, camera, renderer } = this.stage
    this.eye.frame(this.arm.reach)
    this.ground.shade(renderer, scene)
    this.drawRoom()
    this.corner.draw(renderer, camera)
  }

  private drawRoom() {
    const { scene, camera, renderer } = this.stage
    const { x, y } = renderer.getSize(new Vector2())
    renderer.setViewport(0, 0, x, y)
    renderer.render(scene, camera)
  }
}

const raised = (height: number, ...children: Object3D[]) => {
  const group = new Group()
  for (const child of children) group.add(child)
  group.position.z = height
  return group
}

/** At the size at which the canvas is seen; it may have more pixels. */
function photo(canvas: HTMLCanvasElement) {
  const copy = document.createElement('canvas')
  copy.width = parseInt(canvas.style.width)
  copy.height = parseInt(canvas.style.height)
  copy.getContext('2d')!.drawImage(canvas, 0, 0, copy.width, copy.height)
  return copy.toDataURL('image/jpeg', 0.92)
}
