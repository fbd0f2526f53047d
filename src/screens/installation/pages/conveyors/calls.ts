/*
 * Holds the requests for conveyors: one read for the page, and writes for settings, speed and
 * wiring. Nothing is kept here, so the caller passes the conveyor as it stands. Each write hands
 * its reply to `demandYes`, and so settles only after the box has answered.
 */
import { $service } from '@/link/api/service'
import { readConveyors } from '@/link/installation/lists'
import { conveyorTrackApi as api } from '@/shared/paths'
import type { ConveyorSettings, ConveyorTrack, ConveyorWiring } from '@/shared/wire/conveyors'
import { demandYes } from '../../frame/demand-yes'

export async function readPage(signal: AbortSignal) {
  // The three are asked at the same time, and if one fails the whole read rejects.
  const [conveyors, encoderTypes, detectionTypes] = await Promise.all([
    readConveyors({ signal }),
    $service(api.getEncoderList, 'get', undefined, { signal }),
    $service(api.getSensorList, 'get', undefined, { signal }),
  ])
  return { conveyors, encoderTypes, detectionTypes }
}
export type DeviceTypes = Omit<Awaited<ReturnType<typeof readPage>>, 'conveyors'>

/** The request carries all settings: `now` gives those that don't change, and 0 stands for one that was never set. */
export async function sendSettings(now: ConveyorTrack, changes: Partial<ConveyorSettings>) {
  const settings = {
    type: now.type ?? 0,
    enable: now.enable,
    silentLength: now.silentLength ?? 0,
    startupLength: now.startupLength ?? 0,
    workingLength: now.workingLength ?? 0,
    workpieceLength: now.workpieceLength ?? 0,
    tickPerMeter: now.tickPerMeter ?? 0,
    responseOffset: now.responseOffset ?? 0,
  }
  // The changes are spread last and win, also with a 0. A key that is present but undefined would
  // replace the stored value too.
  demandYes(await $service(api.updateConveyor, 'post', { id: now.id, ...settings, ...changes }))
}

export const sendSpeed = async ({ id }: ConveyorTrack, benchmarkSpeed: number) =>
  demandYes(await $service(api.setBenchmarkSpeed, 'post', { id, benchmarkSpeed }))

/** The changes are all of the encoder, or all of the detection. */
export async function sendWiring(
  now: ConveyorTrack,
  changes: Partial<ConveyorWiring>,
  needSave: boolean,
) {
  // `now` is still needed beside it: a move from input 2 to input 5 sends 2 as `oldIo` and 5 as
  // `newIo`, while a change of the trigger alone sends the same input as both.
  const next = { ...now, ...changes }
  const { id } = now
  // One encoder key is enough to pick the encoder request, which has no room for detection values.
  // That is why the two kinds can't be mixed in one call.
  const reply =
    'encoderType' in changes || 'encoderIo' in changes
      ? $service(api.setEncoder, 'post', {
          id,
          type: next.encoderType,
          io: next.encoderIo,
          needSave,
        })
      : $service(api.setSensor, 'post', {
          id,
          type: next.detectionType,
          oldIo: now.detectionIo,
          newIo: next.detectionIo,
          triggerType: next.actionTriggerType,
          needSave,
        })
  demandYes(await reply)
}
