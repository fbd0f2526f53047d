import { $service } from '@/link/api/service'
import { readConveyors } from '@/link/installation/lists'
import { conveyorTrackApi as api } from '@/shared/paths'
import type { ConveyorSettings, ConveyorTrack, ConveyorWiring } from '@/shared/wire/conveyors'
import { demandYes } from '../../frame/demand-yes'

export async function readPage(signal: AbortSignal) {
  const [conveyors, encoderTypes, detectionTypes] = await Promise.all([
    readConveyors({ signal }),
    $service(api.getEncoderList, 'get', undefined, { signal }),
    $service(api.getSensorList, 'get', undefined, { signal }),
  ])
  return { conveyors, encoderTypes, detectionTypes }
}
export type DeviceTypes = Omit<Awaited<ReturnType<typeof readPage>>, 'conveyors'>

/** The request carries all settings: `now` gives those that don't change. */
export async function sendSettings(now: ConveyorTrack, changes: Partial<ConveyorSettings>) {
  const settings = {
    type: Number(now.type),
    enable: now.enable,
    silentLength: Number(now.silentLength),
    startupLength: Number(now.startupLength),
    workingLength: Number(now.workingLength),
    workpieceLength: Number(now.workpieceLength),
    tickPerMeter: Number(now.tickPerMeter),
    responseOffset: Number(now.responseOffset),
  }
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
  const next = { ...now, ...changes }
  const { id } = now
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
