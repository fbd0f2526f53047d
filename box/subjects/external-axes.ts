/*
 * Offers the external axes of the simulated arm as one fixed set: records in the installation data
 * for the route, and SDK calls that move them. The records and the calls both follow the order of
 * axisGroup.axes, so the place of a name there is also its place in targets, speeds and limits.
 */
import type { ExternalAxisGroup, ExternalAxisRecord } from '@/shared/wire/installation'
import { axisGroup } from '../controller/axes'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    axisGroups: ExternalAxisGroup[]
  }
}

const externalAxes = axisGroup.axes.map((name, axis): ExternalAxisRecord => ({
  id: name,
  name,
  type: name === 'Turntable' ? 0 : 1,
  featureId: '',
  minDistance: axisGroup.limits.min[axis],
  maxDistance: axisGroup.limits.max[axis],
  maxSpeed: 1,
  maxAcc: 1.5,
  tickPerMeter: 100_000,
  hasDefined: true,
}))

export default subject({
  installation: {
    axisGroups: ['All', axisGroup.name].map((name) => ({
      groupId: name,
      groupName: name,
      primaryAxisName: axisGroup.axes[0],
      children: externalAxes,
    })),
  },
  routes: ({ installation }) => ({
    'GET /api/installation/general/external-axis/query-all': () => installation.data.axisGroups,
  }),
  since: { externalAxes: ['/api/installation/general/external-axis'] },
  sdk: ({ arm }) => ({
    // Hands out a copy, so a caller can't change the controller's list.
    getAxisNames: async () => [...axisGroup.axes],
    getAxisInterface(name) {
      const axis = axisGroup.axes.findIndex((own) => own === name)
      if (axis < 0) throw new Error(`There is no axis "${name}"`)
      const { axes } = arm
      // A move of one axis keeps the others at their present joints. The caller gives speed before
      // acceleration, axes.move takes them the other way round.
      return {
        moveExtJoint: (target, speed, acceleration) =>
          axes.move(axes.motion.joints.with(axis, target), acceleration, speed),
        // The other axis gets speed 0. The list has two entries, and with() throws a RangeError
        // for a place beyond them.
        speedExtJoint: (speed, acceleration) => axes.jog([0, 0].with(axis, speed), acceleration),
        getErrorCode: async () => 0,
      }
    },
    getSyncMove: {
      // The group is ignored, since the controller has a single one here; the target covers its
      // axes in order.
      axisGroupMoveJoint: (_group, target, acceleration, speed) =>
        arm.axes.move(target, acceleration, speed),
      axisGroupSpeedJoint: (_group, speeds, acceleration) => arm.axes.jog(speeds, acceleration),
    },
  }),
})
