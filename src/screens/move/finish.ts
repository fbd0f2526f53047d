import { beginAction } from '@/link/actions'
import { wantedTool } from '@/link/installation/active-tool'
import { externalAxes } from '@/link/installation/external-axes'
import { getRobotProxy } from '@/link/sdk/sdk'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { nameOfFrame } from '@/shared/robot/features'
import type { MovePageRequest, MovePageResult } from '@/shared/robot/move-request'
import { pause, poll } from '@/shared/waiting/pause'
import { closeRequest, openRequest } from '@/shell/navigation/move'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { has } from '@/store/has'
import { closingOf } from './closing'
import { control, groupPositions } from './control'
import { frameChoices, frameName } from './frames'
import { isForTrack, isForVariable } from './origin'
import { toolInFrame } from './target'

/** What the operator has taught: where the arm stands, and with which tool. */
function taughtResult(request: MovePageRequest): MovePageResult {
  const { CURRENT_TCP_POSE, CURRENT_JOINT_POSITIONS } = state.data
  return {
    noCheckProgramVersion: request.fromPathName === 'Program',
    changePose: [...CURRENT_TCP_POSE],
    changeJointPositions: [...CURRENT_JOINT_POSITIONS],
    changeTcpOffset: [...(wantedTool.value ?? NO_OFFSET)],
    curName: request.curName,
    ...(has.externalAxesInPrograms && {
      changeExternalAxisPositions: control.groupId
        ? (groupPositions.value ?? [])
        : externalAxes.positions.slice(0, externalAxes.names.length),
      externalAxisGroupId: control.groupId,
      waypointMoveType: control.type,
    }),
    ...(isForVariable(request) && inFrame()),
  }
}

/** A variable's waypoint is held in the frame in which it was taught, unless that moves with the eye or the arm. */
function inFrame(): Partial<MovePageResult> {
  const name = ['View', 'Tool'].includes(frameName.value) ? 'Base' : frameName.value
  const feature = frameChoices.value.find((choice) => nameOfFrame(choice) === name)
  return {
    changeFeatureId: feature?.id,
    changeFeatureName: feature?.name ?? name,
    ...(name !== 'Base' && toolInFrame.value && { changePose: toolInFrame.value }),
  }
}

const LOOK_EVERY = 50 // ms
const LONGEST_STEP = 60_000 // ms
const LAST_REPORT = 200 // ms: the one before may still be of the way

async function untilArmStands(signal: AbortSignal) {
  await poll(() => getRobotProxy().getRobotState().isSteady(), LOOK_EVERY, Boolean, signal)
  await pause(LAST_REPORT, signal)
}

/** Finish: a pose is taught once the arm stands. `prepare` is called then. */
export const finish = (prepare = () => {}) =>
  beginAction(async ({ signal, done }) => {
    const isTaught = openRequest.value?.type === 'edit' && !isForTrack()
    if (isTaught) await untilArmStands(signal)
    done()
    prepare()
    await close('confirm')
  }, LONGEST_STEP)

export async function close(button: 'confirm' | 'cancel') {
  const request = openRequest.value
  if (!request) return
  const { event, answer } = closingOf(request, button, {
    isForTrack: isForTrack(),
    taught: () => taughtResult(request),
  })
  await closeRequest(answer)
  if (event) emit(event) // leaving the screen would end what it begins
}
