import { installationPayloadApi } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { state } from '@/store'
import { $service } from '../api/service'
import { sharedValue } from './shared-value'

/** Without a name it is none of the installation's. */
type ActivePayload = Pick<PayloadEntry, 'mass'> & Partial<PayloadEntry>

/** What the arm carries as far as the box knows; null where it can't tell: older controllers do only while it runs. */
export const activePayload: ReturnType<typeof sharedValue<ActivePayload | null>> = sharedValue(
  async (options) => {
    const { vuroSDKVersion, robotStatusNow } = state.data
    if (!state.ipConnect.controlWsRes) throw new Handled('The controller is away')
    if (vuroSDKVersion < 24_000 && robotStatusNow !== 'Running') return activePayload.value ?? null
    const payload = await $service(installationPayloadApi.payloadNow, 'get', undefined, options)
    if (!payload) throw new Handled('No payload is in force') // the operator must say what the arm carries
    return payload
  },
)
