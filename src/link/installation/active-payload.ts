import { watch } from 'vue'
import { installationPayloadApi } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import { $service } from '../api/service'
import { sharedValue } from './shared-value'

/** Without a name it is none of the installation's. */
type ActivePayload = Pick<PayloadEntry, 'mass'> & Partial<PayloadEntry>

const READ_AGAIN = 2000 // ms

/** Older controllers tell it only while the arm runs. */
const isToldNow = () =>
  state.data.vuroSDKVersion >= 24_000 || state.data.robotStatusNow === 'Running'

/** What the arm carries as far as the box knows; null where it can't tell. */
export const activePayload: ReturnType<typeof sharedValue<ActivePayload | null>> = sharedValue(
  async (options) => {
    if (!state.ipConnect.controlWsRes) throw new Handled('The controller is away')
    if (!isToldNow()) return activePayload.value ?? null
    const payload = await $service(installationPayloadApi.payloadNow, 'get', undefined, options)
    if (!payload) throw new Handled('No payload is in force') // the operator must say what the arm carries
    return payload
  },
)

/** A program may change it, and whoever turns the arm off can't ask an older controller afterwards. */
export function followPayloadOfProgram() {
  const mustAsk = () => isProgramRunning.value && state.data.vuroSDKVersion < 24_000 && isToldNow()
  watch(mustAsk, (isSo, _before, onCleanup) => {
    if (!isSo) return
    const stop = activePayload.follow()
    const readAgain = () => activePayload.loading || activePayload.failed || activePayload.reload()
    const timer = setInterval(readAgain, READ_AGAIN)
    onCleanup(() => {
      clearInterval(timer)
      void activePayload.reload() // the program may have ended with it
      stop()
    })
  })
}
