/*
 * Puts the vision parts of the box together: the localization service, the workpiece functions and
 * the monitor camera. They share one table, which says where the workpiece and the marker lie. The
 * switches at the end move or remove these items and make the service or its pictures fail, and
 * the routes and script functions then work with the changed state.
 */
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { plus } from '@/shared/geometry/frame'
import { isFilledIn } from '@/shared/robot/cameras'
import { isSixNumbers } from '../../controller/arm'
import { armConfiguration } from '../../controller/arm-configuration'
import { noPose } from '../../doors/refusal'
import { subject } from '../../subject'
import {
  Localization,
  localizationFunctions,
  localizationRoutes,
  localizationVariables,
  type ShotBase,
} from './localization'
import { MONITOR_CAMERA, MonitorLink, monitorRoutes, NEW_PICTURE_EVERY } from './monitor'
import { FIRST_PLACES, type Item, type Table } from './table'
import { workpieceFunctions, workpieceRoutes } from './workpieces'

declare module '../../subject' {
  interface InstallationData {
    shotBase: ShotBase
  }
  interface LastingState {
    /**
     * An item taken away is undefined here.
     */
    visionTable: Table
    visionFaults: { sendsEmptyPictures: boolean }
  }
  interface LiveState {
    localization: Localization
    monitorLink: MonitorLink
  }
  interface Switches {
    /** Six values from where it lay at first, along and about the axes of the base. Null takes it away. */
    moveWorkpiece(by: number[] | null): void
    moveMarker(by: number[] | null): void
    stopLocalization(isStopped: boolean): void
    sendEmptyPictures(isSo: boolean): void
  }
}

/**
 * Used for both halves of the first shot base, so its pose and joints match.
 */
const home = armConfiguration.Geometry.q_home

export default subject({
  // The marker of a fresh box was recorded from the home position.
  installation: { shotBase: { pose: forwardKinematics(home), joint: home } },
  fieldDevices: [{ name: MONITOR_CAMERA }],
  // A copy, because the switches write to the table while `FIRST_PLACES` has to stay as the origin
  // of moves.
  lasting: () => ({
    visionTable: { ...FIRST_PLACES },
    visionFaults: { sendsEmptyPictures: false },
  }),
  live: (box) => ({ localization: new Localization(), monitorLink: new MonitorLink(box) }),
  names: ({ cameras }) => ({
    camera: () => cameras.records.filter(isFilledIn).map(({ id }) => id),
  }),
  deviceVariables: localizationVariables,
  routes: (box) => ({ ...workpieceRoutes(box), ...localizationRoutes(box), ...monitorRoutes(box) }),
  luaOfNodes: (box) => ({ ...workpieceFunctions(box), ...localizationFunctions(box) }),
  // Once started, a timer marks a new picture as ready at a fixed interval.
  on: ({ timers, monitorLink }) => ({
    started: () => void timers.every(NEW_PICTURE_EVERY, () => (monitorLink.hasNewPicture = true)),
  }),
  switches({ visionTable, visionFaults, localization }) {
    // Changes the shared table in place, so whoever holds it sees the move.
    const move = (item: Item) => (by: number[] | null) => {
      // Null passes this test, since it means removal.
      if (by && !isSixNumbers(by)) throw noPose()
      // Counted from the first place and not from the present one: moving by 0.1 twice leaves the
      // item 0.1 away. Six zeros bring a removed item back.
      visionTable[item] = by ? plus(FIRST_PLACES[item], by) : undefined
    }
    return {
      moveWorkpiece: move('workpiece'),
      moveMarker: move('marker'),
      stopLocalization: (isStopped) => void (localization.isRunning = !isStopped),
      sendEmptyPictures: (isSo) => void (visionFaults.sendsEmptyPictures = isSo),
    }
  },
})
