import { minus, times } from '@/shared/geometry/frame'
import type { Code, Joints } from '@/shared/wire/robot'
import type { Arm } from './arm'
import { Refused } from './arm-codes'
import { isWithin } from './arm-ways'

interface PathBuffer {
  size: number
  points: Joints[]
  /** In s. It is set once the points were found to keep the limits. */
  interval?: number
}

/** How fast each value changes from one point to the next. */
const rates = (points: Joints[], interval: number) =>
  points.slice(1).map((point, i) => times(minus(point, points[i]), 1 / interval))

const keeps = (limits: readonly number[]) => (values: number[]) =>
  values.every((value, joint) => Math.abs(value) <= limits[joint])

/** Joint positions by name, which the arm runs through at even times. */
export class PathBuffers {
  private buffers = new Map<string, PathBuffer>()

  constructor(private arm: Arm) {}

  free(name: string): Code {
    this.buffers.delete(name)
    return 0
  }

  alloc(name: string, size: number): Code {
    if (!(size >= 1)) return Refused.parameters
    this.buffers.set(name, { size, points: [] })
    return 0
  }

  append(name: string, points: Joints[]): Code {
    const buffer = this.buffers.get(name)
    if (!buffer || buffer.points.length + points.length > buffer.size) return Refused.parameters
    if (points.some(({ length }) => length !== this.arm.joints.length)) return Refused.dimension
    buffer.points = [...buffer.points, ...points]
    buffer.interval = undefined
    return 0
  }

  /** A buffer that breaks a limit never becomes valid. */
  evaluate(
    name: string,
    accelerations: readonly number[],
    speeds: readonly number[],
    interval: number,
  ): Code {
    const buffer = this.buffers.get(name)
    if (!buffer?.points.length || !(interval > 0)) return Refused.parameters
    const pointSpeeds = rates(buffer.points, interval)
    const isValid =
      buffer.points.every((point) => isWithin(this.arm.limits, point)) &&
      pointSpeeds.every(keeps(speeds)) &&
      rates(pointSpeeds, interval).every(keeps(accelerations))
    buffer.interval = isValid ? interval : undefined
    return 0
  }

  isValid(name: string) {
    return !!this.buffers.get(name)?.interval
  }

  async move(name: string): Promise<Code> {
    const { points, interval } = this.buffers.get(name) ?? {}
    return interval ? this.arm.followPath(points!, interval) : Refused.parameters
  }
}
