import { computed, shallowRef, watch } from 'vue'
import type { Scope } from '@/kit/scope'
import { activePayload } from '@/link/installation/active-payload'
import { onOtherInstallation } from '@/link/installation/current'
import { payloads } from '@/link/installation/lists'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { state } from '@/store'

/** The name under which the box takes a payload that the installation doesn't hold. */
export const CUSTOM = 'CUSTOM_PARAMETERS'

const custom = (values: Partial<PayloadEntry> = {}): PayloadEntry => ({
  mass: 0,
  ...values,
  name: CUSTOM,
  cog: values.cog?.length === 3 ? values.cog : [0, 0, 0], // a box may tell the mass alone
  isDefault: false,
})

/**
 * The payloads of the installation, and the one that the arm is to be powered on with: what it carries now, unless the
 * operator has chosen another one. His choice lasts while `isChoosing`, or until another installation or arm comes.
 */
export function usePayloads(scope: Scope, isChoosing: () => boolean) {
  const listed = computed<readonly PayloadEntry[]>(() => payloads.value ?? [])
  const find = (name?: string) => listed.value.find((payload) => payload.name === name)

  const own = shallowRef<PayloadEntry>()
  const forget = () => void (own.value = undefined)
  watch(isChoosing, forget, { flush: 'sync' })
  onOtherInstallation(forget)

  scope.own(payloads.follow)
  scope.own(activePayload.follow)
  const occasion = () => [state.ipConnect.controlWsRes, state.data.robotStatusNow]
  scope.own(() => watch(occasion, activePayload.reload))

  /** What the arm carries, if the installation doesn't hold it: it goes back as the box tells it. */
  const unlisted = computed(() => {
    const active = activePayload.value
    return custom(active && !find(active.name) ? active : undefined)
  })
  const carried = computed(() => {
    const active = activePayload.value
    if (!payloads.value || active === undefined) return undefined
    return active ? (find(active.name) ?? unlisted.value) : (listed.value[0] ?? custom())
  })
  /** The centre of gravity outlasts a mass that is typed over it. */
  const weigh = (mass: number) =>
    void (own.value = custom({ mass, cog: (own.value ?? unlisted.value).cog }))

  const isKnown = computed(
    () => !!own.value || (!!payloads.value && !activePayload.loading && !!carried.value),
  )

  return {
    listed,
    /** Not set while nobody knows what the arm carries. */
    chosen: computed(() => find(own.value?.name) ?? own.value ?? carried.value),
    /** False while the arm is asked what it carries, unless the operator has chosen a payload. */
    isKnown,
    /** The box can't say what the arm carries. It goes on being asked, but the operator need not wait for that. */
    mustBeChosen: computed(() => !isKnown.value && (payloads.failed || activePayload.failed)),
    choose: (name: string) => void (own.value = find(name) ?? custom()),
    weigh,
  }
}
export type Payloads = ReturnType<typeof usePayloads>
