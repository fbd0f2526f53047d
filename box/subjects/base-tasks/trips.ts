import { lengthOfWay } from '@/plugins/mobile-base/curves'
import type { AgvMapStation, MapPoint, MapPose } from '@/shared/wire/mobile-base'
import type { Box } from '../../box'
import { failure } from '../../controller/failure'
import type { Caller } from '../../controller/lua/run'
import type { ScriptFunctions } from '../../subject'
import { CHARGERS } from '../mobile-base/hall'
import { shortestWay, stationOf, wayThrough } from './ways'

// From station to station. Each finds all of its way before the base moves.

/** In m/s and rad/s, where a node has none of its own. */
export const USUAL = { speed: 0.8, turnSpeed: Math.PI / 4 }

export interface Trip {
  /** The target is the last. */
  stations: string[]
  speed: number
  turnSpeed: number
  isBackward: boolean
  /** To the heading of the target. */
  turnsAtEnd: boolean
}

export interface Recharge {
  /** Of a full battery. */
  min: number
  max: number
  /** Without one the nearest is taken. */
  charger: string
  /** Without one the base stays at the charger. */
  standby: string
  speed: number
}

/** Finds the way now, and gives what drives it. */
export function tripTo(box: Box, from: MapPoint, station: AgvMapStation, speed = USUAL.speed) {
  const way = { ...USUAL, speed, points: wayThrough(from, [station]), finalYaw: station.pose.yaw }
  return (caller: Caller) => box.base.drive(caller, station.name, way)
}

function nearestCharger(from: MapPoint) {
  function lengthTo(charger: AgvMapStation) {
    const way = shortestWay(from, charger)
    return way ? lengthOfWay(way) : Infinity
  }
  return CHARGERS.reduce((best, one) => (lengthTo(one) < lengthTo(best) ? one : best))
}

export const trips = (box: Box): ScriptFunctions => ({
  async followLine({ stations: names, turnsAtEnd, ...manner }: Trip) {
    const stations = names.map(stationOf)
    const { name, pose } = stations.at(-1)!
    const points = wayThrough(box.vehicle.pose, stations)
    await box.base.drive(this, name, {
      ...manner,
      points,
      finalYaw: turnsAtEnd ? pose.yaw : undefined,
    })
  },

  async rechargeIfLow(order: Recharge) {
    const { base, vehicle } = box
    base.mustAnswer()
    const charger = order.charger ? stationOf(order.charger) : nearestCharger(vehicle.pose)
    const standby = order.standby ? stationOf(order.standby) : undefined
    if (!CHARGERS.includes(charger)) throw failure('The station {} has no charger', charger.name)
    if (vehicle.battery >= 100 * order.min) return

    const dock = tripTo(box, vehicle.pose, charger, order.speed)
    const leave = standby && tripTo(box, charger.pose, standby, order.speed)
    await dock(this)
    if (!this.signal.aborted) await base.charge(this, 100 * order.max)
    if (!this.signal.aborted) await leave?.(this)
  },

  relocateBase(station: string, pose: MapPose) {
    box.base.mustAnswer()
    stationOf(station)
    if (![pose.x, pose.y, pose.yaw].every(Number.isFinite)) throw failure('That is no pose')
    box.vehicle.relocate(pose)
  },
})
