import { computed, shallowRef, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import type { Scope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { onOtherInstallation } from '@/link/installation/current'
import { payloads } from '@/link/installation/lists'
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

/**
 * The payloads of the installation, and the one that the arm is to be powered on with. What the operator has chosen
 * stays while `isChoosing` says that he isn't done: only another installation or arm takes its place.
 */
export function usePayloads(scope: Scope, isChoosing: () => boolean) {
  const listed = computed<readonly PayloadEntry[]>(() => payloads.value ?? [])
  const chosen = shallowRef(custom(0, ''))
  let isOwnChoice = false
  const forget = () => void (isOwnChoice = false)
  watch(isChoosing, forget, { flush: 'sync' })
  onOtherInstallation(forget)
  function choose(payload: PayloadEntry) {
    isOwnChoice = true
    chosen.value = payload
  }

  const find = (name?: string) => listed.value.find((payload) => payload.name === name)

  scope.own(payloads.follow)
  const active = useLoaded(
    async (signal) => {
      if (!isActiveTold()) return undefined
      await payloads.whenKnown(signal)
      return $service(installationPayloadApi.payloadNow, 'get', undefined, { signal })
    },
    () => state.ipConnect.bothWsRes,
  )

  watch(
    () => payloads.value,
    (list) => {
      if (!list) return
      const { name, mass } = chosen.value
      const isCustom = name === CUSTOM
      chosen.value =
        find(name) ?? (isCustom ? custom(isOwnChoice ? mass : 0) : (list[0] ?? custom()))
    },
    { immediate: true },
  )
  watch(
    () => active.value,
    (now) => now && !isOwnChoice && (chosen.value = find(now.name) ?? custom(now.mass)),
  )

  return {
    listed,
    chosen,
    isKnown: computed(() => !!payloads.value && !!chosen.value.name),
    choose: (name: string) => choose(find(name) ?? custom()),
    weigh: (mass: number) => choose(custom(mass)),
  }
}
export type Payloads = ReturnType<typeof usePayloads>

/** Newer controllers tell the payload of a running arm themselves, older ones know none before. */
const isActiveTold = () =>
  state.ipConnect.controlWsRes &&
  state.data.vuroSDKVersion >= 24_000 !== (state.data.robotStatusNow === 'Running')
