import { shallowRef, watch } from 'vue'
import type { Scope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { installationPayloadApi } from '@/shared/paths'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { state } from '@/store'

/** The name under which the box takes a payload that the installation doesn't hold. */
export const CUSTOM = 'CUSTOM_PARAMETERS'

const custom = (mass = 0, name = CUSTOM): PayloadEntry => ({
  name,
  mass,
  cog: [0, 0, 0],
  isDefault: false,
})

/** The payloads of the installation, and the one that the arm is to be powered on with. */
export function usePayloads(scope: Scope) {
  const listed = shallowRef<readonly PayloadEntry[]>([])
  const chosen = shallowRef(custom(0, ''))
  let reading: Promise<unknown> = Promise.resolve()

  const find = (name?: string) => listed.value.find((payload) => payload.name === name)

  async function read(wantsActive: boolean) {
    if (!state.ipConnect.backendWsRes) return
    listed.value = await $service(installationPayloadApi.getPayloadList, 'get')
    const { name } = chosen.value
    chosen.value = find(name) ?? (name === CUSTOM ? custom() : (listed.value[0] ?? custom()))

    if (!wantsActive || !isActiveTold()) return
    const active = await $service(installationPayloadApi.payloadNow, 'get')
    chosen.value = find(active.name) ?? custom(active.mass)
  }
  /** One after the other, so that the last one has the last word. */
  const readAfter = (wantsActive: boolean) =>
    (reading = reading.then(() => read(wantsActive)).catch(() => {})) // it has told why

  scope.own(() =>
    watch(
      () => [state.ipConnect.backendWsRes, state.ipConnect.controlWsRes],
      () => void readAfter(true),
      { immediate: true },
    ),
  )
  watch(
    () => state.data.cacheinstallationName,
    () => void readAfter(false),
  )

  return {
    listed,
    chosen,
    choose: (name: string) => void (chosen.value = find(name) ?? custom()),
    weigh: (mass: number) => void (chosen.value = custom(mass)),
  }
}
export type Payloads = ReturnType<typeof usePayloads>

/** Newer controllers tell the payload of a running arm themselves, older ones know none before. */
const isActiveTold = () =>
  state.ipConnect.controlWsRes &&
  state.data.vuroSDKVersion >= 24_000 !== (state.data.robotStatusNow === 'Running')
