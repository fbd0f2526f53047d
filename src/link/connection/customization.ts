import {
  defaultCustomization,
  needsDocument,
  type ControllerInfo,
  type Customization,
} from '@/shared/robot/machine'
import { gates } from '@/shared/versions/gates'
import { robotApi } from '@/shared/paths'
import { checkVersion } from '@/shared/versions/versions'
import { dispatch, state } from '@/store'
import { http } from '../api/http'
import { backendWs } from '../socket/backend-socket'
import { WAITS } from '../waits'
import type { Connection } from './connection'

/** Switches that make the machine do one job only. */
const SKILL_KEYS: readonly (keyof Customization)[] = ['enableWeld']

let customizedFor = state.ipConnect.prveSelectedBackendIp

/** What a box leaves out keeps its value, but not that of another box. */
const editionBefore = (ip: string) =>
  customizedFor === ip ? state.data.customizationData : defaultCustomization

const askEdition = (ip: string, signal?: AbortSignal) =>
  http({
    ip,
    path: robotApi.getCustomization,
    method: 'get',
    signal,
    timeout: WAITS.introduction,
  })

/** Whether this box, which isn't connected yet, leaves the program to the page. */
export async function takesDocument({ ip, interfaceVersion }: ControllerInfo) {
  if (!checkVersion(interfaceVersion, ...gates.programTree)) return true
  const reply = await askEdition(ip).catch(() => undefined)
  return needsDocument({ ...editionBefore(ip), ...reply?.data })
}

/**
 * Reads the customer's edition, which decides between the two program editors. False: the box has not told it, and
 * may when it is asked again.
 */
export async function readCustomization(connection: Connection) {
  const { address: ip, signal, version } = connection
  const before = editionBefore(ip)
  customizedFor = ip
  dispatch('data/customizationData', before)
  dispatch('data/customizationSystemMode', 'normal')

  let hangs = false
  const reply = await askEdition(ip, signal).catch(({ name }: Error) => {
    hangs = name === 'TimeoutError' && !backendWs.isClosed()
  })
  if (signal.aborted) return false
  const told = Object.entries(reply?.data ?? {}).filter(([name]) => name in defaultCustomization)
  dispatch('data/customizationData', { ...before, ...Object.fromEntries(told) })

  const hasSkill = told.some(
    ([name, value]) => SKILL_KEYS.some((key) => key === name) && value === 1,
  )
  if (hasSkill && checkVersion(version, ...gates.skillMode))
    dispatch('data/customizationSystemMode', 'skill')
  return hangs || reply?.code === 200
}
