/*
 * Registers the welding records as one subject: a new installation starts with the factory crafts,
 * sets and motion values, while the daily figures live in the settings and so are kept when an
 * installation is created anew.
 */
import type { WeldCraftRecord, WeldMotionParams } from '@/shared/wire/welding-crafts'
import { subject } from '../../../subject'
import { craftRoutes } from './crafts'
import { FACTORY_CRAFTS, FACTORY_MOTION, FACTORY_SETS } from './factory'
import { setRoutes, type StoredSet } from './sets'
import { statisticsRoutes, twoWeeksOfWork, type DailyFigures } from './statistics'

declare module '../../../subject' {
  interface InstallationData {
    weldCrafts: WeldCraftRecord[]
    multiPassSets: StoredSet[]
    weldMotion: WeldMotionParams
  }
  interface Settings {
    weldedByDay: DailyFigures
  }
}

export default subject({
  installation: {
    weldCrafts: FACTORY_CRAFTS,
    multiPassSets: FACTORY_SETS,
    weldMotion: FACTORY_MOTION,
  },
  settings: { weldedByDay: twoWeeksOfWork() },
  // Spread into one table: if two groups declared the same path, the later one would win.
  routes: (box) => ({ ...craftRoutes(box), ...setRoutes(box), ...statisticsRoutes(box) }),
})
