import { validateName } from '@/kit/nameValidator'
import { useWorks } from '@/kit/works'
import { replyText } from '@/link/api/replies'
import { $request } from '@/link/api/request'
import { $service } from '@/link/api/service'
import { modbusApi as api } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import type { ApiReply } from '@/shared/wire/api'
import {
  LONGEST_MODBUS_NAME,
  ModbusList,
  type ModbusSignal,
  type ModbusUnit,
} from '@/shared/wire/modbus'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { usePage } from '../../frame/use-page'

export type Signal = ModbusSignal & { id: string | number }

/** The three tabs are read together, since each judges by what the others hold. Without the slave the others work. */
async function readSetup(signal: AbortSignal) {
  const list = (type: ModbusList) => $service(api.getModbus, 'get', { type }, { signal })
  const [units, signals, slave] = await Promise.all([
    list(ModbusList.units) as Promise<ModbusUnit[] | null>,
    list(ModbusList.signals) as Promise<ModbusSignal[] | null>,
    $service(api.getSlave, 'get', undefined, { signal }).catch(() => undefined),
  ])
  const withId = (one: ModbusSignal): Signal => ({ ...one, id: one.id ?? `signal_${one.name}` })
  return { units: units ?? [], signals: signals?.map(withId) ?? [], slave }
}
export type SetupData = Awaited<ReturnType<typeof readSetup>>

/** The page's data, and whether it is at work on them. Call it in `setup`. */
export const useSetup = () => Object.assign(useWorks(), { page: usePage(readSetup) })
export type Setup = ReturnType<typeof useSetup>

/** Inside a change: these services may say no under the code 200. */
export function demandSuccess(reply: ApiReply, yes: unknown, text = replyText(reply)) {
  if (reply.code !== 200) throw new Handled(reply.message) // it was shown
  demandYes(yes, text || undefined, 'error')
}

export async function addTo(type: ModbusList) {
  const reply = await $request(api.modbusAdd, 'post', { type })
  demandSuccess(reply, reply.data)
}

export async function deleteFrom(type: ModbusList, id: string | number) {
  const reply = await $request(api.modbusDel, 'post', { type, id })
  demandSuccess(reply, reply.data !== 0, t('Delete failed'))
}

/** The row that takes the place of a deleted one, or else the one before it. */
export const nextTo = <Row>(rows: readonly Row[], place: number): Row | undefined =>
  rows[Math.min(place, rows.length - 1)]

export const checkName = (name: string) =>
  validateName(name, { checkLength: true, maxLength: LONGEST_MODBUS_NAME, checkFormat: true })
    .errorText
