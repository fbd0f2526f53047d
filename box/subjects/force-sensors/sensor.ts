import {
  composed,
  cross,
  frameOf,
  inverted,
  minus,
  plus,
  rotated,
  times,
  transposed,
  turnedWrench,
  type Frame,
} from '@/shared/geometry/frame'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_trans } from '@/shared/geometry/pose'
import type { Pose } from '@/shared/wire/robot'
import type { Rs485SensorSetting, Wrench } from '@/shared/wire/tool-io'
import type { Box } from '../../box'
import type { Load } from '../../controller/sensors'
import { modelOf } from './catalogue'

export const NO_WRENCH: Wrench = [0, 0, 0, 0, 0, 0]
const NOISE = [0.03, 0.03, 0.03, 0.001, 0.001, 0.001]
const SHAKE = 5000 // times the noise

/** By the model that the capabilities name. */
export const BUILT_IN: Partial<Record<string, { range: Wrench; bias: Wrench }>> = {
  FT6: { range: [150, 150, 300, 10, 10, 10], bias: [-1.9, 2.6, 1.4, 0.09, 0.05, -0.06] },
  FT1: { range: [200], bias: [0, 0, 1.8, 0, 0, 0] },
}

/** The flange of an RS485 sensor that is enabled, seen from that of the arm. */
export function flangeOf(setting: Rs485SensorSetting) {
  const model = setting.isActivate ? modelOf(setting) : undefined
  return model && pose_trans(setting.pose ?? NO_OFFSET, [0, 0, model.height, 0, 0, 0])
}

/** The pull on one kg, along the axes of a frame that is given in the base. */
export const gravityIn = ({ rotation }: Frame) => rotated(transposed(rotation), [0, 0, -9.81])

/** What a load does to a sensor at `mount`, where gravity is as given. */
export function weightOf({ mass, cog }: Load, mount: Pose, gravity: number[]) {
  const force = times(gravity, mass)
  const lever = composed(inverted(frameOf(mount)), frameOf([...cog, 0, 0, 0])).place
  return [...force, ...cross(lever, force)]
}

/** The force sensor that the controller listens to: the built-in one, or else that on the tool's port. */
export class ForceSensor {
  /** As the controller was told. */
  offsets: Wrench
  /** On the tool, along the axes of the base. */
  push = NO_WRENCH
  isSilent = false
  isShaking = false
  /** Enabling one fails. */
  isRefused = false
  private seed = 1

  constructor(private box: Box) {
    this.offsets = box.settings.now.forceSensorZero
  }

  get selected() {
    const { capabilities, installation } = this.box
    const builtIn = BUILT_IN[capabilities.embeddedFtsensor ?? '']
    if (builtIn) return { ...builtIn, id: 'embedded', name: 'embedded', mount: NO_OFFSET }
    const { rs485Sensor } = installation.data
    const [model, mount] = [modelOf(rs485Sensor), flangeOf(rs485Sensor)]
    return model && mount && { ...model, name: `tool.${model.id}`, mount }
  }

  get answers() {
    return !!this.selected && !this.isSilent && this.box.arm.power.isUp
  }

  /** In the sensor's own frame. */
  raw() {
    return this.answers ? this.narrowed(this.measure()) : []
  }

  /** Along the axes of the base. Without a sensor the controller tells from its joints what touches the tool. */
  withoutOffsets() {
    if (!this.selected) return this.touch
    if (!this.answers) return []
    const own = minus(this.measure(), this.offsets)
    return this.narrowed(this.hasSixAxes ? turnedWrench(this.frame.rotation, own) : own)
  }

  private get touch() {
    return plus(this.push, this.box.contact.force)
  }

  private get hasSixAxes() {
    return this.selected!.range.length === 6
  }

  private get frame() {
    return frameOf(forwardKinematics(this.box.arm.joints, this.selected!.mount))
  }

  private narrowed(wrench: Wrench) {
    return this.hasSixAxes ? wrench : [wrench[2]]
  }

  private measure() {
    const { bias, mount } = this.selected!
    const { frame } = this
    return [
      bias,
      weightOf(this.box.load, mount, gravityIn(frame)),
      turnedWrench(transposed(frame.rotation), this.touch),
      this.noise(),
    ].reduce(plus)
  }

  /** The noise is alike after each boot. */
  private noise() {
    const noise = NOISE.map((most) => {
      this.seed = (this.seed * 48271) % 0x7fffffff
      return most * ((2 * this.seed) / 0x7fffffff - 1)
    })
    return this.isShaking ? times(noise, SHAKE) : noise
  }
}
