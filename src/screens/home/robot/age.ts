import { computed, shallowRef, watch } from 'vue'
import { tell } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { robotApi, serialNumberApi, systemRuntimeApi } from '@/shared/paths'
import type { ReplyOf } from '@/shared/wire/api'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'

const YEAR = 365 * 24 * 3600 // s

/** By this device's clock, in ms. Older control boxes don't tell how long they have run. */
const startOfRun = shallowRef<number>()

/** Since when the arm is in service; nothing when nobody knows. */
export const inServiceSince = computed(() => {
  if (!state.ipConnect.bothWsRes || state.data.robotStatusNow === 'Disconnected') return undefined
  if (startOfRun.value) return startOfRun.value
  const arm = state.data.serialNumberData.find(({ type }) => type === 1)
  return Date.parse((arm?.createTime ?? '').replace(' ', 'T')) || undefined
})

/** Days, hours, minutes and seconds, each with two digits at least. */
export function ageParts(ms: number) {
  const seconds = Math.max(0, Math.round(ms / 1000))
  const parts = [seconds / 86400, (seconds / 3600) % 24, (seconds / 60) % 60, seconds % 60]
  return parts.map((part) => String(Math.floor(part)).padStart(2, '0'))
}

export async function readAge() {
  dispatch('data/serialNumberData', await $service(serialNumberApi.getAllNumber, 'get'))
  if (!has.robotRunTime) return
  const seconds = await $service(systemRuntimeApi.getSystemRuntime, 'get')
  if (!seconds) return
  startOfRun.value = Date.now() - seconds * 1000
  if (has.warranty) await warnAfterWarranty(seconds)
}

type Warranty = ReplyOf<'get', typeof robotApi.getOemInfo>['Teachpendant']

/** The maker's limit is in months, a twelfth of 365 days each. */
export const isWarrantyOver = ({ check_use_age, use_age_limit }: Warranty, seconds: number) =>
  check_use_age && use_age_limit >= 1 && seconds / YEAR > use_age_limit / 12

async function warnAfterWarranty(seconds: number) {
  const { Teachpendant } = await $service(robotApi.getOemInfo, 'get')
  if (isWarrantyOver(Teachpendant, seconds))
    await tell(
      t(
        "The warranty period for the robot has expired. Before putting it to use again, it's advisable that you get in touch with the product supplier or an authorized service center for inspection and maintenance.",
      ),
      { title: t('Information'), button: t('Confirm') },
    )
}

export const followAge = () =>
  watch(
    () => state.ipConnect.bothWsRes,
    (isConnected) => {
      startOfRun.value = undefined
      if (isConnected) void readAge()
    },
    { immediate: true },
  )
