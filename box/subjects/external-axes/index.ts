/*
 * Joins the external axes of the controller with the groups kept in the installation. A change of
 * the installation runs configure, which hands the strokes and the usable axes of each group to
 * the controller; the SDK calls then move axes by their places in the wired list. The group routes
 * therefore only have to store their changes. Silenced axes are live state, set by a switch and
 * read by the SDK and the status route.
 */
import { ALL_AXES } from '@/shared/wire/external-axes'
import type { ExternalAxisGroup } from '@/shared/wire/installation'
import type { Box } from '../../box'
import { USUAL_AXES } from '../../controller/axes'
import { subject, type SdkCalls } from '../../subject'
import { groupRoutes, newAxis } from './groups'

declare module '../../subject' {
  interface InstallationData {
    axisGroups: ExternalAxisGroup[]
  }
  interface LiveState {
    /** The names of the external axes that don't answer. */
    silentAxes: Set<string>
  }
  interface Switches {
    silenceAxis(name: string, isSilent: boolean): void
  }
}

/**
 * Both factory groups share these records, which is fine as long as updates replace records and
 * don't alter them.
 */
const children = USUAL_AXES.map((axis) => ({
  ...newAxis(axis, axis.type),
  featureId: 'rail',
  tickPerMeter: 100_000,
  hasDefined: true,
}))

/** The controller keeps to the strokes, and moves the axes of a group that are fully set up. */
function configure({ arm: { axes }, installation }: Box) {
  const groups = installation.data.axisGroups
  // The first group is the master list: it is created first, new groups are appended, and it can't
  // be deleted.
  const installed = (name: string) => groups[0]?.children.find((axis) => axis.name === name)
  // One entry per wired axis, in wired order. An axis that isn't installed keeps the stroke it was
  // wired with.
  axes.limits = {
    min: axes.wired.map(({ name, min }) => installed(name)?.minDistance ?? min),
    max: axes.wired.map(({ name, max }) => installed(name)?.maxDistance ?? max),
  }
  // Keyed by the group's name, since that is what SDK calls pass. A record without the hasDefined
  // flag counts as set up; one with false is left out.
  axes.groups = new Map(
    groups.map((group) => [
      group.groupName,
      group.children
        .filter(({ hasDefined = true }) => hasDefined)
        .map(({ name }) => axes.placeOf(name)),
    ]),
  )
}

const sdk = ({ arm: { axes }, silentAxes }: Box): SdkCalls => ({
  getAxisNames: async () => axes.wired.map(({ name }) => name),
  getAxisInterface(name) {
    const axis = axes.placeOf(name)
    if (axis < 0) throw new Error(`There is no axis "${name}"`)
    // A silent axis is still listed by getAxisNames, but asking for its interface throws.
    if (silentAxes.has(name)) throw new Error(`The axis "${name}" does not answer`)
    // Values and places go in parallel lists, here of one entry, so the other axes are not
    // addressed. Speed and acceleration change places on the way to axes.move.
    return {
      moveExtJoint: (target, speed, acceleration) =>
        axes.move([target], acceleration, speed, [axis]),
      speedExtJoint: (speed, acceleration) => axes.jog([speed], acceleration, [axis]),
      getErrorCode: async () => 0,
      setExtAxisZero: async () => axes.setZero(axis),
    }
  },
  getSyncMove: {
    // Targets belong to the places that configure stored for the group, in that order.
    axisGroupMoveJoint: (group, target, acceleration, speed) =>
      axes.move(target, acceleration, speed, axes.placesIn(group)),
    axisGroupSpeedJoint: (group, speeds, acceleration) =>
      axes.jog(speeds, acceleration, axes.placesIn(group)),
  },
})

export default subject({
  installation: {
    axisGroups: [ALL_AXES, 'Positioner'].map((name) => ({
      groupId: name,
      groupName: name,
      primaryAxisName: children[0].name,
      children,
    })),
  },
  live: () => ({ silentAxes: new Set() }),
  routes: (box) => ({
    ...groupRoutes(box),
    'GET /api/installation/general/external-axis/query-all-from-control': () =>
      box.arm.axes.wired.map(({ name, type }, place) => {
        // The master list comes first among the holders, because no other group can hold an axis
        // that it lacks.
        const holders = box.installation.data.axisGroups.filter((group) =>
          group.children.some((axis) => axis.name === name),
        )
        // The index counts from 1. groupNames leaves out the master list: the factory axes are
        // added and name just Positioner.
        return {
          name,
          index: place + 1,
          type,
          status: !box.silentAxes.has(name),
          isAdd: holders.length > 0,
          groupNames: holders.slice(1).map(({ groupName }) => groupName),
        }
      }),
  }),
  since: {
    externalAxes: ['/api/installation/general/external-axis'],
    axisKindAtAdd: ['/api/installation/general/external-axis/group/add-axis-v2'],
    hasPrimaryAxisNameVersion: [
      '/api/installation/general/external-axis/group/delete-axis-from-all',
      '/api/installation/general/external-axis/group/update-config',
    ],
  },
  sdk,
  switches: ({ silentAxes }) => ({
    // Adding twice or deleting an absent name does no harm in a Set; void drops its result.
    silenceAxis: (name, isSilent) => void silentAxes[isSilent ? 'add' : 'delete'](name),
  }),
  on: (box) => ({ installationChanged: () => configure(box) }),
})
