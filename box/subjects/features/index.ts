/*
 * Keeps the features of the installation and lets clients add, teach, rename and remove them.
 * Requests pass through `changeable`, which refuses names that must stay as they are, and then
 * `change` or `remove` hands the installation a new list. Lines and planes carry their points
 * inside them, so `changed` builds their frame again whenever one of those points changes. The
 * switches do the same work from outside the routes, as the handle of the arm or a new teaching
 * would.
 */
import { randomUUID } from 'node:crypto'
import { nextFreeName } from '@/shared/formats/names'
import { pose_inverse, pose_trans } from '@/shared/geometry/pose'
import { isFixed, pointsOf, withPoints } from '@/shared/robot/features'
import type { Feature } from '@/shared/wire/installation'
import { AlertCodeEnum } from '@/shared/wire/socket'
import { featuresOf, isReferencePoint } from '../../backend/features'
import type { Box } from '../../box'
import { emptyName, nameUsed, noPose, Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { changed, factoryFeatures, madeOf, untaught } from './records'

/**
 * The name is not put into the text here: the alert sends it beside it, in `args`.
 */
export const NEW_FEATURE = 'Successfully generated features:%1'

declare module '../../subject' {
  interface InstallationData {
    features: Feature[]
  }
  interface Switches {
    /** A point where the tool is, as the button of a handle would add it. Gives its name. */
    addFeatureElsewhere(): string
    /** As if it were taught again, at this pose in the base. */
    moveFeature(name: string, pose: number[]): void
    deleteFeature(name: string): void
  }
}

/**
 * Names of points inside lines and planes count too, because `change` finds a feature by name
 * alone.
 */
const namesIn = (box: Box) => withPoints(featuresOf(box)).map(({ name }) => name)

export function addFeature(box: Box, kind: string, pointCount = 0) {
  const names = namesIn(box)
  const name = nextFreeName(names, kind)
  const points = Array.from({ length: pointCount }, () => {
    // Each new name joins the list before the next is sought, or the points of one line would all
    // get the same name.
    names.push(nextFreeName(names, name))
    return untaught(randomUUID(), names.at(-1)!)
  })
  // Without points it is a plain point. A line or plane starts undefined, as its points are still
  // untaught, and gets a frame once they are all taught and lie far enough apart.
  const feature = pointCount ? madeOf(randomUUID(), name, points) : untaught(randomUUID(), name)
  box.installation.set({ features: [...box.installation.data.features, feature] })
  return feature
}

function change({ installation }: Box, name: string, part: Partial<Feature>) {
  installation.set({ features: changed(installation.data.features, name, part) })
  return true
}

/**
 * Gives the feature found in `among`, so the caller's list decides whether points inside lines and
 * planes can be reached.
 */
function changeable(name: string, among: Feature[]) {
  const feature = among.find((one) => one.name === name)
  if (!feature) throw new Refusal(404, 'There is no such feature', '坐标系不存在')
  if (isFixed(feature))
    throw new Refusal(400, 'Base and Tool cannot be changed', '不能修改基座和工具坐标系')
  if (isReferencePoint(feature))
    throw new Refusal(400, 'This point follows corner 1 of its pallet', '该点跟随码垛的角点 1')
  return feature
}

function remove(box: Box, name: string) {
  const { installation } = box
  const { features } = installation.data
  const gone = changeable(name, featuresOf(box))
  // Compares by identity: `gone` must be the very object that the installation holds, not a copy
  // of it.
  installation.set({ features: features.filter((feature) => feature !== gone) })
  return true
}

/** The points that it was taught by go with it. */
function move(box: Box, name: string, pose: number[]) {
  const feature = changeable(name, box.installation.data.features)
  if (pose.length !== 6) throw noPose()
  // The motion that carries the old pose to the new one. It is taken before the loop, since each
  // changed point makes `changed` build the frame again.
  const shift = pose_trans(pose, pose_inverse(feature.pose))
  const points = pointsOf(feature)
  // A single point takes the pose itself. Its joints belonged to the old pose, so they are
  // dropped.
  if (!points.length) change(box, name, { pose, joint: undefined, hasDefined: true })
  for (const point of points)
    change(box, point.name, { pose: pose_trans(shift, point.pose), joint: undefined })
}

function routes(box: Box): Routes {
  const all = () => featuresOf(box)
  return {
    'GET /api/installation/general/features/all': ({ hasDefined }) =>
      all().filter((feature) => feature.hasDefined || hasDefined !== 'true'),
    'GET /api/installation/general/features/getByName': ({ name }) =>
      all().find((feature) => feature.name === name) ?? null,
    'POST /api/installation/general/features/addPoint': () => addFeature(box, 'Point'),
    'POST /api/installation/general/features/addLine': () => addFeature(box, 'Line', 2),
    'POST /api/installation/general/features/addPlane': () => addFeature(box, 'Plane', 3),

    'PUT /api/installation/general/features/update'({ name, jointPositions, ...point }) {
      const { pose, tcpOffset, hasDefined } = point
      // Points inside a line or plane can be taught too, hence `withPoints`. The line or plane
      // itself can't: its pose comes from its points.
      if (pointsOf(changeable(name, withPoints(all()))).length)
        throw new Refusal(400, 'Only a point can be taught', '只能示教点')
      if (pose.length !== 6 || tcpOffset.length !== 6) throw noPose()
      // Joints count only as a full set. If some are null, the list is too short and `joint`
      // becomes undefined, which also overwrites the joints of an earlier teaching.
      const angles = jointPositions.filter((angle) => angle !== null)
      const joint = angles.length === box.arm.joints.length ? angles : undefined
      return change(box, name, { pose, tcpOffset, hasDefined, joint })
    },

    'PUT /api/installation/general/features/rename'({ name, newName }) {
      changeable(name, withPoints(all()))
      if (!newName.trim()) throw emptyName()
      // The Move screen has a frame "View" of its own.
      if ([...namesIn(box), 'View'].includes(newName) || isFixed({ name: newName }))
        throw nameUsed()
      return change(box, name, { name: newName })
    },

    'DELETE /api/installation/general/features/remove': ({ name }) => remove(box, name),
  }
}

export default subject({
  installation: { features: factoryFeatures },
  names: ({ installation }) => ({
    feature: () =>
      installation.data.features.filter(({ hasDefined }) => hasDefined).map(({ name }) => name),
  }),
  routes,
  switches: (box) => ({
    addFeatureElsewhere() {
      // Added untaught first, to get a free name, and then filled with where the arm is now.
      const { name } = addFeature(box, 'Point')
      const { pose, joints, tcpOffset } = box.arm
      change(box, name, { pose, joint: joints, tcpOffset, hasDefined: true })
      box.clients.alert({
        code: AlertCodeEnum.NewCoordinatePoint,
        subType: 1,
        msg: NEW_FEATURE,
        args: [name],
      })
      return name
    },
    moveFeature: (name, pose) => move(box, name, pose),
    deleteFeature: (name) => void remove(box, name),
  }),
})
