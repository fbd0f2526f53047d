/*
 * Simulates the service that finds a marker and tells programs where it is. Clients connect, fetch
 * a picture and record the marker, which stores the pose of its feature together with the position
 * of the arm. In a run `findMarker` looks again, shifts that feature to where the marker is now
 * and leaves the outcome in `last`, from which the script variables are read. The service must be
 * running and linked for a marker to be seen.
 */
import { randomUUID } from 'node:crypto'
import { NAMED } from '@/program/model/named'
import { poseOf } from '@/shared/geometry/frame'
import { withPoints } from '@/shared/robot/features'
import type { Joints, Pose } from '@/shared/wire/robot'
import { featuresOf } from '../../backend/features'
import type { Box } from '../../box'
import { failure, failureText } from '../../controller/failure'
import { Refusal } from '../../doors/refusal'
import type { Routes, ScriptFunctions } from '../../subject'
import { addFeature } from '../features'
import { changed, untaught } from '../features/records'
import { distance, lookFor, pictureOfTable, placeInView, toldPose } from './table'

// The localisation service: it finds the marker for Location nodes, with an exact camera of its own.

const PORT = 30210
/**
 * Scripts see these numbers as `vp_status`.
 */
const STATUS = { found: 0, notFound: 1, noCamera: -1 }

/** Where the tool was when a marker was last recorded. */
export interface ShotBase {
  /**
   * Pose and joints belong to the same moment and are replaced together.
   */
  pose: Pose
  joint: Joints
}

/**
 * `isRunning` is set by the `stopLocalization` switch, `isLinked` by the connect route. Both start
 * out true, so a program can look for the marker without connecting first.
 */
export class Localization {
  isRunning = true
  isLinked = true
  /** Of the last look in a run. The pose is empty unless the marker was found. */
  last = { status: STATUS.notFound, pose: [] as Pose }

  get hasCamera() {
    return this.isRunning && this.isLinked
  }
}

/**
 * Built from the present state at each call, so the result, pose and status all come from the same
 * look.
 */
export const localizationVariables = ({ localization: { last }, installation }: Box) => ({
  vp_shotbase: installation.data.shotBase,
  vp_result: last.status === STATUS.found,
  vp_pose: last.pose,
  vp_status: last.status,
})

export function localizationRoutes(box: Box): Routes {
  const { localization, installation, arm } = box
  function mustRun() {
    if (!localization.isRunning)
      throw new Refusal(500, 'The localization service is not running', '视觉定位服务未运行')
  }

  return {
    'GET /api/visual-localization/alive': () => localization.isRunning,
    'POST /api/visual-localization/connect'({ port }) {
      mustRun()
      // Set before the refusal, so a wrong port also cuts a link that worked before.
      localization.isLinked = port === PORT
      if (localization.isLinked) return true
      throw new Refusal(
        400,
        failureText('No camera answers at port {}', port),
        `端口 ${port} 上没有相机响应`,
      )
    },
    'GET /api/visual-localization/picture'() {
      mustRun()
      // Empty text is the answer when there is no picture; only a stopped service is refused.
      if (!localization.isLinked || box.visionFaults.sendsEmptyPictures) return ''
      return pictureOfTable(box.cameras.frame, box.visionTable).replaceAll('=', '&')
    },
    'POST /api/visual-localization/feature'() {
      mustRun()
      return { name: addFeature(box, NAMED.markerFeature.stem).name }
    },
    'POST /api/visual-localization/record'({ featureName: name }) {
      mustRun()
      // Without a link or a marker in view the reply is false and the installation stays as it
      // was.
      const marker = localization.isLinked && placeInView(box, 'marker')
      if (!marker) return false
      // The feature of a node may be missing in this installation. Recording brings it back.
      const { features: old } = installation.data
      // Searches more than the stored features, so that a name belonging to something other than a
      // point is refused and not added a second time.
      const there = withPoints(featuresOf(box)).find((feature) => feature.name === name)
      if (there && there.type !== 'Point')
        throw new Refusal(400, 'Only a point can be taught', '只能示教点')
      // A name that is nowhere in use gets a new untaught feature, which the next step then
      // defines. Without a name none is added.
      const all = name && !there ? [...old, untaught(randomUUID(), name)] : old
      const features = changed(all, name, { pose: poseOf(marker), hasDefined: true })
      // Stored in one step, so the features and the shot base come from the same recording.
      installation.set({ features, shotBase: { pose: arm.pose, joint: arm.joints } })
      return true
    },
  }
}

export const localizationFunctions = (box: Box): ScriptFunctions => ({
  /** `maxOffset` is in m, from where the feature was recorded. Without a feature it sets only the variables. */
  async findMarker(name: string, attempts: number, maxOffset: number) {
    const { localization, movedFeatures, installation } = box
    // A feature that was never defined has no place to measure from, so it counts as missing.
    const feature = installation.data.features.find((one) => one.name === name && one.hasDefined)
    if (name && !feature) throw failure('There is no feature {}', name)

    // Asks for the camera and the marker anew at each call, so it notices a change between
    // attempts.
    function look() {
      const marker = localization.hasCamera ? placeInView(box, 'marker') : undefined
      const pose = marker && toldPose(marker)
      // A marker too far off counts as not seen: with a `maxOffset` of 0.1, one found 0.15 away is
      // a miss, and one at exactly 0.1 is accepted.
      return pose && (!feature || distance(pose, feature.pose) <= maxOffset) ? pose : undefined
    }
    const pose = await lookFor(look, attempts, this.signal)
    // Judged after the last attempt, so a camera lost during the search is reported as missing.
    const miss = localization.hasCamera ? STATUS.notFound : STATUS.noCamera
    // Replaced after a miss too, so a script doesn't read the pose of an earlier look.
    localization.last = { status: pose ? STATUS.found : miss, pose: pose ?? [] }
    // A miss removes an earlier shift of the feature, so it doesn't stay where a previous look put
    // it.
    if (pose && feature) movedFeatures.set(name, pose)
    else movedFeatures.delete(name)
  },
})
