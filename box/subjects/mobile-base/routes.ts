/*
 * Answers the two HTTP services of the base from the state of the box. The dashboard routes handle
 * the link, the robot's data, the map and the log; the map routes handle laser points, relocation
 * and the parameter file. Both work on the same base, vehicle and log, so what one port changes
 * shows on the other. Orders that cannot be carried out are thrown as a Refusal, before anything
 * has changed.
 */
import { ParameterCalls, type AgvDashboardApi, type AgvMapApi } from '@/shared/wire/mobile-base'
import { isRecord } from '@/shared/wire/shape'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { AREAS, GRID, PATHS, STATIONS } from './hall'
import { pictureOfHall } from './picture'
import { FASTEST } from './vehicle'

/** Before it was last switched on, in s and m. */
const EARLIER = { time: 412_345, distance: 18_250.4 }

export function dashboardRoutes({ base, vehicle, baseLog }: Box): Routes<AgvDashboardApi> {
  return {
    'POST /api/dashboard/has-connect': () => base.isLinked,
    'POST /api/dashboard/connect': () => base.link(),
    'POST /api/dashboard/disconnect'() {
      base.unlink()
      return true
    },
    'POST /api/dashboard/feed': ({ timeout }) => base.feed(timeout),
    'GET /api/settings/robot-info'() {
      // Whole seconds since the vehicle was switched on. The totals add what EARLIER holds, so
      // they go on from there after each start.
      const runningTime = Math.floor((performance.now() - vehicle.switchedOnAt) / 1000)
      return {
        name: 'AMR-300',
        version: '2.4.1',
        serialNo: 'AMR300-0001',
        manufactureDate: '2026-01-01',
        runningTime,
        totalRunningTime: EARLIER.time + runningTime,
        mileage: vehicle.mileage,
        totalMileage: EARLIER.distance + vehicle.mileage,
        maxSpeed: FASTEST.v,
        maxAngularSpeed: FASTEST.w,
      }
    },
    'POST /api/map/base64map': () => ({
      ...GRID,
      data: pictureOfHall(),
      stations: STATIONS,
      paths: PATHS,
      virtualAreas: AREAS,
    }),
    'POST /api/map/stations': () => STATIONS,
    'POST /api/log/recent': ({ limit }) => baseLog.before(Infinity, limit),
    'POST /api/log/before': ({ id, limit }) => baseLog.before(Number(id), limit),
    'POST /api/log/after': ({ id, limit }) => baseLog.after(Number(id), limit),
  }
}

/**
 * Text that is not JSON makes the parser throw, which counts as a no. Text that parses must still
 * be a record, so a bare number will not do.
 */
function isParameterFile(text: unknown): text is string {
  try {
    return typeof text === 'string' && isRecord(JSON.parse(text))
  } catch {
    return false
  }
}

export function mapRoutes({ base, vehicle, baseLog, settings }: Box): Routes<AgvMapApi> {
  return {
    'GET /api/agv/laser-point': () => vehicle.laserPoints,
    'POST /api/agv/relocation'(pose) {
      if (base.isAway) throw new Refusal(400, 'The mobile base does not answer', '移动底盘无响应')
      // A new pose is taken only at a standstill, so that it cannot shift under a movement.
      if (!vehicle.isStanding)
        throw new Refusal(400, 'The mobile base is moving', '移动底盘正在运动')
      vehicle.relocate(pose)
      return true
    },
    'POST /api/sdk/remote-call'({ moduleName, functionNam, params: [file] }) {
      // Becomes false for another module, which matches neither call and so ends in the refusal
      // below.
      const call = moduleName === 'Agvc' && functionNam
      if (call === ParameterCalls.read) return settings.now.baseParameters
      if (call !== ParameterCalls.write)
        throw new Refusal(400, 'There is no such call', '调用不存在')
      if (!isParameterFile(file))
        throw new Refusal(400, 'That is no parameter file', '参数文件无效')
      // The text is stored as it came, so a later read gives back exactly what was saved.
      settings.set({ baseParameters: file })
      baseLog.add('The parameter file was saved')
      return true
    },
  }
}
