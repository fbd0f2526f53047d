import { computed, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { isToolTaken, toolRefusal } from '@/link/installation/active-tool'
import { currentInstallation } from '@/link/installation/current'
import { features, tcps } from '@/link/installation/lists'
import { solveOrExplain } from '@/link/motion/solve'
import { WaypointMoveType, type MovePageRequest } from '@/shared/robot/move-request'
import { pose_trans } from '@/shared/geometry/pose'
import { poll } from '@/shared/waiting/pause'
import { openRequest } from '@/shell/navigation/move'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import { has } from '@/store/has'
import { t } from '@/texts'
import { control, isAxisOnly, lacksAxes } from './control'
import { chooseFrame, frame, isFrameKnown } from './frames'
import { chooseMoveMode, mayJog, mode } from './modes'
import { askedTarget, isThere, ownTarget, type Target } from './target'

const LOOK_EVERY = 300 // ms

/** Until the arm has the tool of the request, and its target is known, nobody can say where it stands. */
const isSettling = shallowRef(false)

/** After a collision the arm is only moved away. */
const isToTeach = ({ type, purpose }: MovePageRequest) => type === 'edit' && purpose !== 'collision'

/** A pose is taught with its tool, in its frame and with its axes: all must be known. */
const mayTeach = (request: MovePageRequest) =>
  !!tcps.value &&
  isFrameKnown.value &&
  !lacksAxes.value &&
  (isToolTaken.value || !isToTeach(request))

export const mayFinish = computed(
  () =>
    !isSettling.value &&
    (openRequest.value?.type === 'edit' ? mayTeach(openRequest.value) : isThere.value),
)

const isToReach = ({ type }: MovePageRequest) => type === 'move' || type === 'moveLine'

/** Only "Auto" drives the arm to a target, and only Basic Mode has that button. */
export const needsAuto = ({ type }: MovePageRequest) => !!type && type !== 'edit'

/** A target that was asked for is not the operator's to change. */
export const isTargetFixed = computed(() => needsAuto(openRequest.value ?? {}))

/** He can type where Auto is to drive the arm. */
export const takesTarget = computed(
  () => mode.value === 'basic' && mayJog.value && !isTargetFixed.value && !isAxisOnly.value,
)

const UNREACHABLE: Target = { joints: [] }

/**
 * The controller solves a pose, and tells where the tool is, for the tool that it knows. It may refuse another one, and
 * a program that was just stopped may still seem to run.
 */
async function untilToolIsThere(signal: AbortSignal) {
  let looks = 0
  const look = async () => {
    if (isToolTaken.value || !looks++) return isToolTaken.value
    if (toolRefusal()) toast(toolRefusal(), 'error', 5000)
    else if (isProgramRunning.value)
      toast(t('The program works with another tool. Stop it to go on here.'), 'warning')
    return false
  }
  await poll(look, LOOK_EVERY, Boolean, signal)
}

async function targetOf(
  request: MovePageRequest,
  signal: AbortSignal,
): Promise<Target | undefined> {
  const { type, purpose, targetFeatureId: feature } = request
  const { targetJointPositions: joints = [], targetPose: pose = [] } = request
  const isPlaced = !feature || chooseFrame(({ id }) => id === feature)
  if (!isToReach(request)) return undefined

  const hasPosture = joints.length === state.data.robotDof
  const isPosture = pose.length !== 6 || purpose === 'runProgram' || !isPlaced
  if (type === 'move' && hasPosture && isPosture) return { joints }
  if (pose.length !== 6) return undefined
  if (!isPlaced) return UNREACHABLE

  await untilToolIsThere(signal)
  const inBase = feature ? pose_trans(frame.value, pose) : pose
  const posture = await solveOrExplain(inBase, joints)
  return type === 'move' ? { joints: posture } : { joints: posture, pose: inBase }
}

async function settle(request: MovePageRequest, signal: AbortSignal) {
  await Promise.all([tcps.whenKnown(signal), features.whenKnown(signal)])
  if (isToTeach(request)) await untilToolIsThere(signal)
  return targetOf(request, signal)
}

/** The whole request counts: nothing of the one before stays. */
function begin(request: MovePageRequest) {
  writeLog(`Enter move page - params: ${JSON.stringify(request)}`)
  if (state.data.isAuto || needsAuto(request)) chooseMoveMode('basic')
  ownTarget.value = undefined

  const isForAxes = has.externalAxesInPrograms || request.type === 'moveExternalAxis'
  const { waypointMoveType, externalAxisGroupId, showControlMode } = isForAxes ? request : {}
  control.type = waypointMoveType ?? WaypointMoveType.RobotOnly
  control.groupId = externalAxisGroupId ?? ''
  control.panel = showControlMode ?? 'robot'
}

function findTarget(request: MovePageRequest, signal: AbortSignal) {
  askedTarget.value = undefined
  settle(request, signal)
    .catch((error) => {
      writeLog(`The target of the request is not known: ${error}`, { level: 'WARN' })
      return isToReach(request) ? UNREACHABLE : undefined
    })
    .then((target) => {
      if (signal.aborted) return
      askedTarget.value = target
      isSettling.value = false
    })
}

/**
 * Follows what the screen is asked for, at each visit and while it is shown. Another arm or installation is asked anew.
 * A link that was lost for a moment changes nothing of what the operator has chosen: a tap that was a step stays one.
 */
export function useRequest() {
  useScope().own(() => {
    let begun: { request?: MovePageRequest; installation?: string } = {}
    const stop = watch(
      [openRequest, () => state.ipConnect.bothWsRes && currentInstallation.value] as const,
      ([request, installation], _before, whenOver) => {
        isSettling.value = true
        if (!installation) return
        const turn = new AbortController()
        whenOver(() => turn.abort())
        const isSame = request === begun.request && installation === begun.installation
        if (!isSame) begin(request ?? {})
        begun = { request, installation }
        findTarget(request ?? {}, turn.signal)
      },
      { immediate: true },
    )
    return () => {
      stop()
      ownTarget.value = undefined
      askedTarget.value = undefined
    }
  })
}
