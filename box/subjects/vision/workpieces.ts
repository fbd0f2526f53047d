import { variableTypeFor } from '@/plugins/vision/nodes/visual/variables'
import { anglesOf, composed, frameOf, minus, product, transposed } from '@/shared/geometry/frame'
import { textOf, withNames, type ExpressionToken } from '@/shared/program/expression'
import { isFilledIn, isOwnKind } from '@/shared/robot/cameras'
import type { Pose } from '@/shared/wire/robot'
import type { Box } from '../../box'
import { isSixNumbers } from '../../controller/arm'
import { failure, failureText } from '../../controller/failure'
import { noPose, Refusal } from '../../doors/refusal'
import { namesFor } from '../../script/names'
import type { Routes, ScriptFunctions } from '../../subject'
import type { CameraRecord } from '../cameras/records'
import { valueOf } from '../variables/values'
import {
  distance,
  FIRST_PLACES,
  lookFor,
  MARKER_ID,
  pictureOfTable,
  placeInView,
  toldPose,
} from './table'

// The Vision node's side. Our own camera looks for the marker, and any other for the workpiece.

/** A Vision node as its script hands it to the box. Lengths in m. */
export interface Search {
  cameraId: string
  givesOffset: boolean
  basePose?: Pose
  maxOffset?: number
  repetitions: number
  range: number
}

/** A camera tells the pose of a tool that takes the thing from above. */
const FROM_ABOVE = frameOf([0, 0, 0, Math.PI, 0, 0])
/** What a "Relative" camera measures from, until it is shown something else. */
const OWN_REFERENCE = toldPose(composed(frameOf(FIRST_PLACES.workpiece), FROM_ABOVE))

function detect(box: Box, camera: CameraRecord, markerId: unknown, range = 0) {
  const isOwn = isOwnKind(camera)
  if (!box.cameras.answers(camera) || (isOwn && String(markerId) !== MARKER_ID)) return undefined
  const frame = placeInView(box, isOwn ? 'marker' : 'workpiece', range)
  return frame && toldPose(composed(box.cameras.reported(camera, frame), FROM_ABOVE))
}

/** Along and about the axes of the base, as a relative waypoint and a pallet take it. */
function offsetFrom(base: Pose, found: Pose) {
  const [from, to] = [base, found].map(frameOf)
  const turn = product(to.rotation, transposed(from.rotation))
  return [...minus(to.place, from.place), ...anglesOf(turn)]
}

/** Outside a run nothing is computed: a value, or a variable with the value that it had last. */
function valueNow(box: Box, tokens: ExpressionToken[]) {
  const [token, ...more] = withNames(tokens, namesFor(box))
  if (more.length || token?.tagName !== 'Variable') return valueOf(textOf(tokens))
  const { program } = box
  const name = token.value
  return program.shared.names().includes(name)
    ? program.shared.read(name)
    : program.lastValues.get(name)
}

export function workpieceRoutes(box: Box): Routes {
  const { named, tree, cameras } = box
  return {
    'POST /api/program/visual/add'({ cameraId, variableType }) {
      const type = variableType || variableTypeFor(cameras.configOf(cameras.found(cameraId).id)!)
      const pair = named.makeCameraVariables(type)
      tree.reviewIfShown()
      return pair
    },
    'POST /api/program/visual/switch-variable'(order) {
      const { name } = named.switchCameraVariable(order)
      tree.reviewIfShown()
      return name
    },
    'POST /api/program/visual/base-point'({ cameraId, controlCommand }) {
      const camera = cameras.found(cameraId)
      const pose = detect(box, camera, valueNow(box, controlCommand))
      if (!pose) return { status: false, hasConnect: cameras.answers(camera), basePose: [] }
      const imageSrc = pictureOfTable(cameras.frame, box.visionTable)
      const tagBoardId = isOwnKind(camera) ? MARKER_ID : ''
      return { status: true, hasConnect: true, basePose: [{ pose, imageSrc, tagBoardId }] }
    },
    // A run measures from the pose in the node, which is saved and undone with it.
    'POST /api/program/visual/update-variable'({ basePose, featureName }) {
      if (!isSixNumbers(basePose)) throw noPose()
      if (named.has('variable', featureName)) return true
      throw new Refusal(
        400,
        failureText('There is no variable {}', featureName),
        `${featureName} 不存在`,
      )
    },
  }
}

export const workpieceFunctions = (box: Box): ScriptFunctions => ({
  /** Gives the offset or the waypoint; nothing when it isn't found. */
  async findWorkpiece(search: Search, markerId?: unknown) {
    const { cameraId, givesOffset, maxOffset = Infinity, repetitions, range } = search
    const camera = box.cameras.find(cameraId)
    if (!camera) throw failure('The camera is not in the installation')
    if (!isFilledIn(camera)) throw failure('The camera {} is not set up', camera.name)
    const isRelative = variableTypeFor(box.cameras.configOf(cameraId)!) === 'offset_variable'
    if (isRelative && !givesOffset) throw failure('The camera {} tells only offsets', camera.name)
    const base = search.basePose ?? (isRelative ? OWN_REFERENCE : undefined)
    if (givesOffset && !base) throw failure('No initial pose has been captured')

    function look() {
      const pose = detect(box, camera!, markerId, range)
      return pose && (!base || distance(pose, base) <= maxOffset) ? pose : undefined
    }
    const pose = await lookFor(look, 1 + repetitions, this.signal)
    if (!pose) return undefined
    if (givesOffset) return offsetFrom(base!, pose)
    return { pose, joint: box.arm.solve(box.arm.joints, pose, box.arm.tcpOffset)[0] }
  },
})
