import { showRefusal } from '@/link/api/replies'
import { $request } from '@/link/api/request'
import { $service, Refusal } from '@/link/api/service'
import { serialNumberApi } from '@/shared/paths'
import type { ComponentSerialRecord } from '@/shared/robot/machine'
import type { ApiReply } from '@/shared/wire/api'
import { NOT_DECODABLE } from '@/shared/wire/expert'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'

export const ARM = 1
export const CONTROL_BOX = 2
export type Component = ComponentSerialRecord['type']

export const recordOf = (component: Component) =>
  state.data.serialNumberData.find(({ type }) => type === component)

export function modelName(component: Component) {
  const record = recordOf(component)
  if (!record) return ''
  const { customDispalySerialName: custom, serialName, configDisplayNames: names } = record
  if (custom) return component === ARM ? `${custom}(${serialName})` : custom
  return names?.[state.app.i18N === 'zh_CN' ? 'zh_CN' : 'en'] || serialName
}

export async function getSerialData() {
  dispatch('data/serialNumberData', await $service(serialNumberApi.getAllNumber, 'get'))
}

/** Nothing for a number that names no known type. Any other refusal rejects. */
function decoded<Type>(reply: ApiReply<Type>, isSilent: boolean) {
  if (reply.code === 200 || reply.code === 201) return reply.data
  if (reply.code === NOT_DECODABLE) return undefined
  if (!isSilent) showRefusal(reply)
  throw new Refusal(reply)
}

/** The type that a serial number stands for; its name is empty if there is none. */
export async function queryRobotType(
  component: Component,
  number: string,
  { signal, isSilent = false }: { signal: AbortSignal; isSilent?: boolean },
): Promise<{ name: string; configName?: string }> {
  const options = { signal, silent: isSilent || ('refusal' as const) }
  if (component === CONTROL_BOX && has.controlBoxConfigName) {
    const path = serialNumberApi.queryControlBoxTypeV2
    const type = decoded(await $request(path, 'post', { number }, options), isSilent)
    return { name: type?.disPlayName ?? '', configName: type?.configName }
  }
  const path =
    component === ARM ? serialNumberApi.queryRobotType : serialNumberApi.queryControlBoxType
  return { name: decoded(await $request(path, 'post', { number }, options), isSilent) ?? '' }
}
