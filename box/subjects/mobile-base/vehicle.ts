import { distanceBetween } from '@/plugins/mobile-base/curves'
import type { BaseSpeeds, MapPoint, MapPose } from '@/shared/wire/mobile-base'
import { AREAS, CHARGERS, STATIONS, WALLS, sidesOf, type Segment } from './hall'
import type { BaseLog } from './log'
import { distanceToArea, distanceToSegments, pointFrom, reachOfRay, within, wrapped } from './plane'

/** In m/s and rad/s. */
export const FASTEST: BaseSpeeds = { v: 1.5, w: 1.5 }
export const STANDING: BaseSpeeds = { v: 0, w: 0 }
const TouchStrip = { free: 0, front: 1, rear: 3 } as const

const ACCELERATION = 1.5 // m/s²
const BRAKING = 7.5 // m/s²
const SLOW = 0.3 // m/s in a slowdown area
const KEEP_OFF = 0.55 // m from its centre to whatever is in the way
const LOOK_AHEAD = 0.04 // m, more than it goes in one moment
const STRIP_TRAVEL = 0.05 // m that it must back off
const DRAIN = 0.1 // percent a metre
const CHARGE = 10 // percent a second
const AT_CHARGER = 0.15 // m
const LASER_RAYS = 360
const CRATE = { distance: 1.2, reach: 0.35 } // m to its centre, and from there to its corners

const areasOf = (kind: string) => AREAS.filter(({ type }) => type === kind)
const [RESTRICTED, SLOWDOWN] = [areasOf('OBSTACLE'), areasOf('SLOW_DOWN')]

/** The base as a body in the hall. It stays where it is when the control box restarts. */
export class Vehicle {
  truePose: MapPose = STATIONS[0].pose
  /** Where it believes to be. It drives by this, and tells only this. */
  pose: MapPose = STATIONS[0].pose
  speeds = STANDING
  /** Percent. */
  battery = 86
  touchStrip: number = TouchStrip.free
  isBlocked = false
  /** m, since it was switched on. */
  mileage = 0
  readonly switchedOnAt = performance.now()
  private crate: Segment[] = []
  private backedOff = 0

  constructor(private log: BaseLog) {}

  get isStanding() {
    return this.speeds.v === 0 && this.speeds.w === 0
  }

  get isAtCharger() {
    const isNear = ({ pose }: { pose: MapPose }) =>
      distanceBetween(pose, this.truePose) < AT_CHARGER
    return this.isStanding && CHARGERS.some(isNear)
  }

  /** Cast from where it is, and told from where it believes to be. */
  get laserPoints() {
    const seen = [...WALLS, ...this.crate]
    return Array.from({ length: LASER_RAYS }, (_, i) => {
      const bearing = (2 * Math.PI * i) / LASER_RAYS
      const reach = reachOfRay({ ...this.truePose, yaw: this.truePose.yaw + bearing }, seen)
      return pointFrom(this.pose, reach, bearing)
    })
  }

  /** Percent. */
  get confidence() {
    const { pose, truePose } = this
    const error = distanceBetween(pose, truePose) + 3 * Math.abs(wrapped(pose.yaw - truePose.yaw))
    return Math.round(98 / (1 + error))
  }

  /** Drives for a moment, as near to `wanted` as it can. Wheels slip by the angle `sideways`. */
  roll(seconds: number, wanted: BaseSpeeds, sideways = 0) {
    const isSlowed = SLOWDOWN.some((area) => distanceToArea(this.pose, area) < 0)
    const aim = within(wanted.v, isSlowed ? SLOW : FASTEST.v)
    const now = this.speeds.v
    const isBraking = (aim - now) * now < 0
    const change = within(aim - now, (isBraking ? BRAKING : ACCELERATION) * seconds)
    const v = this.mayGo(Math.sign(now + change), sideways) ? now + change : 0
    const w = within(wanted.w, FASTEST.w)
    this.speeds = { v, w }

    const moved = (pose: MapPose) => ({
      ...pointFrom(pose, v * seconds, sideways),
      yaw: w ? wrapped(pose.yaw + w * seconds) : pose.yaw,
    })
    this.pose = moved(this.pose)
    this.truePose = moved(this.truePose)
    this.count(Math.abs(v * seconds))
    if (this.isAtCharger) this.battery = Math.min(100, this.battery + CHARGE * seconds)
  }

  relocate(pose: MapPose) {
    this.pose = { x: pose.x, y: pose.y, yaw: wrapped(pose.yaw) }
    this.log.add(`Relocated to x ${pose.x.toFixed(2)}, y ${pose.y.toFixed(2)}`)
  }

  touch(side: keyof typeof TouchStrip) {
    if (this.touchStrip === TouchStrip[side]) return
    this.touchStrip = TouchStrip[side]
    this.backedOff = 0
    this.log.add(side === 'free' ? 'The touch strip is free' : `Touch strip contact: ${side}`)
  }

  /** The crate is put down in the way that the base is going. */
  setCrate(isThere: boolean) {
    const distance = this.speeds.v < 0 ? -CRATE.distance : CRATE.distance
    const centre = { ...this.truePose, ...pointFrom(this.truePose, distance) }
    const corners = [1, 3, 5, 7].map((i) => pointFrom(centre, CRATE.reach, (i * Math.PI) / 4))
    this.crate = isThere ? sidesOf(corners) : []
    this.isBlocked &&= isThere
  }

  /** The sign of the speed that leads away from what the strip touches. */
  get awayFromContact() {
    return this.touchStrip === TouchStrip.front ? -1 : 1
  }

  private mayGo(direction: number, sideways: number) {
    if (!direction) return true
    if (this.touchStrip && direction !== this.awayFromContact) return false
    const gaps = (by: number) => this.gapsAt((pose) => pointFrom(pose, by, sideways))
    const before = gaps(0)
    const isInWay = gaps(direction * LOOK_AHEAD).some((gap, i) => gap < KEEP_OFF && gap < before[i])
    if (isInWay && !this.isBlocked) this.log.add('Obstacle detected, movement stopped')
    this.isBlocked = isInWay
    return !isInWay
  }

  /** Walls and the crate are where they are; restricted areas are only on its map. */
  private gapsAt(place: (pose: MapPose) => MapPoint) {
    return [
      ...[...WALLS, ...this.crate].map((side) => distanceToSegments(place(this.truePose), [side])),
      ...RESTRICTED.map((area) => distanceToArea(place(this.pose), area)),
    ]
  }

  private count(distance: number) {
    this.mileage += distance
    this.battery = Math.max(0, this.battery - DRAIN * distance)
    this.backedOff += distance
    if (this.backedOff > STRIP_TRAVEL) this.touch('free')
  }
}
