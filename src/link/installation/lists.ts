import {
  assignmentApi,
  cameraApi,
  conveyorTrackApi,
  installationFeaturesApi,
  installationGripperApi,
  installationIoSetupApi,
  installationPayloadApi,
  installationRecordApi,
  installationTcpApi,
  palletApi,
} from '@/shared/paths'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { $service } from '../api/service'
import { mendPayloads, mendTcps } from './mend'
import { sharedValue } from './shared-value'

export const tcps = sharedValue(async (options) =>
  mendTcps(await $service(installationTcpApi.tcpAll, 'get', undefined, options)),
)

export const payloads = sharedValue<PayloadEntry[]>(async (options) =>
  mendPayloads(await $service(installationPayloadApi.getPayloadList, 'get', undefined, options)),
)

/** Features, also those that aren't taught yet: see `hasDefined`. */
export const features = sharedValue((options) =>
  $service(installationFeaturesApi.featureAll, 'get', {}, options),
)

export const grippers = sharedValue((options) =>
  $service(installationGripperApi.getAllGripper, 'get', undefined, options),
)

/** Recorded tracks. */
export const tracks = sharedValue((options) =>
  $service(installationRecordApi.recordAll, 'get', undefined, options),
)

/** Cameras, also those that aren't set up yet: see `hasDefined`. */
export const cameras = sharedValue((options) =>
  $service(cameraApi.getUserList, 'get', undefined, options),
)

export const readConveyors = (options: { signal: AbortSignal }) =>
  $service(conveyorTrackApi.getConveyorTrackList, 'get', undefined, options)
export const conveyors = sharedValue(readConveyors)

/** All that a program may name: the installation's (`type` 1) and its own. */
export const variables = sharedValue((options) =>
  $service(assignmentApi.assignmentAll, 'get', undefined, options),
)

/** The variables that say how far a pallet is displaced. */
export const palletCorrections = sharedValue(async (options) => {
  const names = await $service(palletApi.visualCorrectionVariableAll, 'get', undefined, options)
  return names.map((name) => ({ name }))
})

/** `input` and `output`, of every type. */
export const signals = sharedValue((options) =>
  $service(installationIoSetupApi.getView, 'get', { view: 'All' }, options),
)
