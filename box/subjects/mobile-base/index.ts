import { clamp } from '@/shared/formats/numbers'
import type { AgvDashboardApi, AgvMapApi } from '@/shared/wire/mobile-base'
import type { Box } from '../../box'
import { subject, type BoxOptions } from '../../subject'
import { COLLISION_QUESTION, MobileBase } from './base'
import { BaseLog } from './log'
import { FACTORY_PARAMETERS } from './parameters'
import { dashboardRoutes, mapRoutes } from './routes'
import { BaseSocket } from './socket'
import { STANDING, Vehicle } from './vehicle'

declare module '../../subject' {
  interface Ports {
    agvDashboard: AgvDashboardApi
    agvMap: AgvMapApi
    agvSocket: object
  }
  interface Links {
    base: 'agvDashboard' | 'agvMap' | 'agvSocket'
  }
  interface Settings {
    /** JSON text. */
    baseParameters: string
  }
  interface LastingState {
    vehicle: Vehicle
    baseLog: BaseLog
  }
  interface LiveState {
    base: MobileBase
    baseSocket: BaseSocket
  }
  interface Switches {
    setBaseBattery(percent: number): void
    /** Puts a crate down in front of the base, or takes it away. */
    setCrate(isThere: boolean): void
    touchBase(side: 'front' | 'rear' | 'free'): void
    refuseBaseLink(isRefused: boolean): void
    /** The base's controller goes away: the link ends, and so does a run that drives. */
    setBaseAway(isAway: boolean): void
    getBasePose(): { x: number; y: number; yaw: number }
  }
}

/** The customisation only tells the page: every box has the base. */
export const MOBILE_BOX = {
  name: 'Simulated box with mobile base and vision',
  customization: {
    enableAgv: true,
    enableVisionLocalization: true,
    enableMMVision: 1,
    enableEncryption: 1,
  },
} satisfies Partial<BoxOptions>

const TICK = 20 // ms
const LONGEST_TICK = 0.25 // s
const RECORD_EVERY = 100 // ms

function start({ timers, base, baseSocket, vehicle, program, reports }: Box) {
  vehicle.speeds = STANDING
  program.on('state', (state) => {
    if (state !== 'Pausing' && state !== 'Paused') reports.states.delete(COLLISION_QUESTION)
  })
  let last = performance.now()
  timers.every(TICK, () => {
    const before = last
    last = performance.now()
    base.advance(Math.min((last - before) / 1000, LONGEST_TICK))
  })
  timers.every(RECORD_EVERY, () => baseSocket.report())
}

/** The mobile base that carries the arm, with its three services. */
export default subject({
  settings: { baseParameters: FACTORY_PARAMETERS },
  lasting({ clock }) {
    const baseLog = new BaseLog(clock)
    return { baseLog, vehicle: new Vehicle(baseLog) }
  },
  live: (box) => ({ base: new MobileBase(box), baseSocket: new BaseSocket(box) }),
  // The backend has no copy of the stations that could be stale.
  routes: () => ({ 'POST /api/agv/refresh-stations': () => true }),
  ports: (box) => ({
    agvDashboard: { link: 'base', routes: dashboardRoutes(box) },
    agvMap: { link: 'base', routes: mapRoutes(box) },
    agvSocket: { link: 'base', sockets: box.baseSocket.welcome },
  }),
  switches: ({ base, vehicle }) => ({
    setBaseBattery: (percent) => void (vehicle.battery = clamp(percent, 0, 100)),
    setCrate: (isThere) => vehicle.setCrate(isThere),
    touchBase: (side) => vehicle.touch(side),
    refuseBaseLink: (isRefused) => void (base.refusesLink = isRefused),
    setBaseAway: (isAway) => base.setAway(isAway),
    getBasePose: () => vehicle.truePose,
  }),
  on: (box) => ({ started: () => start(box) }),
})
