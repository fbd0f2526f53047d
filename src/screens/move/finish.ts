import { toast } from '@/kit/toast'
import { beginAction } from '@/link/actions'
import { wantedTool } from '@/link/installation/active-tool'
import { externalAxes } from '@/link/installation/external-axes'
import { askPlace, type Place } from '@/link/motion/place'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { seenFrom } from '@/shared/geometry/move-frame'
import { nameOfFrame } from '@/shared/robot/features'
import type { MovePageRequest, MovePageResult } from '@/shared/robot/move-request'
import { pause } from '@/shared/waiting/pause'
import type { Pose } from '@/shared/wire/robot'
import { closeRequest, openRequest } from '@/shell/navigation/move'
import { emit } from '@/store/bus'
import { has } from '@/store/has'
import { t } from '@/texts'
import { closingOf } from './closing'
import { control, groupPositions } from './control'
import { frame, frameChoices, frameName } from './frames'
import { isForTrack, isForVariable } from './origin'
import { isAtTarget, shownPlace } from './target'

/** What the operator has taught: where the arm stands, and with which tool. */
function taughtResult(request: MovePageRequest, { joints, pose, axes }: Place): MovePageResult {
  return {
    noCheckProgramVersion: request.fromPathName === 'Program',
    changePose: pose,
    changeJointPositions: joints,
    changeTcpOffset: [...(wantedTool.value ?? NO_OFFSET)],
    curName: request.curName,
    ...(has.externalAxesInPrograms && {
      changeExternalAxisPositions: control.groupId
        ? (groupPositions(axes) ?? [])
        : axes.slice(0, externalAxes.names.length),
      externalAxisGroupId: control.groupId,
      waypointMoveType: control.type,
    }),
    ...(isForVariable(request) && inFrame(pose)),
  }
}

/** A variable's waypoint is held in the frame in which it was taught, unless that moves with the eye or the arm. */
function inFrame(pose: Pose): Partial<MovePageResult> {
  const name = ['View', 'Tool'].includes(frameName.value) ? 'Base' : frameName.value
  const feature = frameChoices.value.find((choice) => nameOfFrame(choice) === name)
  return {
    changeFeatureId: feature?.id,
    changeFeatureName: feature?.name ?? name,
    ...(name !== 'Base' && { changePose: seenFrom(frame.value, pose) }),
  }
}

const LOOK_EVERY = 50 // ms
const LONGEST_STEP = 60_000 // ms

async function placeAtRest(signal: AbortSignal) {
  for (;;) {
    const place = await askPlace({ withAxes: externalAxes.names.length > 0 })
    signal.throwIfAborted()
    if (place.isSteady) return place
    await pause(LOOK_EVERY, signal)
  }
}

/** Finish: what is taught, and whether the target is reached, is told by the arm at rest. `prepare` is called then. */
export const finish = (prepare = () => {}) =>
  beginAction(async ({ signal, done }) => {
    const place = await placeAtRest(signal)
    if (openRequest.value?.type !== 'edit' && !isAtTarget(place))
      return void toast(
        t('The arm was moved away meanwhile. Drive it back with "Auto".'),
        'warning',
      )
    done()
    prepare()
    await close('confirm', place)
  }, LONGEST_STEP)

export async function close(button: 'confirm' | 'cancel', place = shownPlace()) {
  const request = openRequest.value
  if (!request) return
  const { event, answer } = closingOf(request, button, {
    isForTrack: isForTrack(),
    taught: () => taughtResult(request, place),
  })
  await closeRequest(answer)
  if (event) emit(event) // leaving the screen would end what it begins
}
