import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { isSame } from '@/program/model/fields'
import { nextFreeName } from '@/shared/formats/names'
import { weldingWelderApi as api } from '@/shared/paths/welding'
import { newUuid } from '@/shared/program/vuro-program'
import { isHandled } from '@/shared/waiting/handled'
import type { WelderCurve } from '@/shared/wire/welder'
import { t } from '@/texts'
import { ORIGIN } from './points'

/** A record's `id` tells it from the others, whatever it is called. */
export type CurveRecord = WelderCurve & { id: string }

export const readRecords = async (): Promise<CurveRecord[]> =>
  ((await $service(api.welderCurve, 'get')) ?? []).map((one) => ({ ...one, id: newUuid() }))

export function newRecord(others: CurveRecord[]): CurveRecord {
  const names = others.map(({ welder_name }) => welder_name)
  const table = { data_points: [ORIGIN], data_curves: [{ value_max: 0, value_min: 0, k: 0, b: 0 }] }
  return {
    id: newUuid(),
    file_source_type: 'BUILTIN_FILE',
    welder_name: nextFreeName(names, t('weldingNameSpace.Welder2.Custom Welder')),
    mode: 'SEPARATE',
    sim_voltage_to_actual_voltage: table,
    sim_voltage_to_actual_current: table,
    actual_voltage_to_sim_voltage: table,
    actual_current_to_sim_voltage: table,
  }
}

/**
 * Sends the differences: deletes, then renames, then saves, each after the one before. What fails is shown, and the
 * rest goes on. Gives the records as the box has them now, and whether it took anything, and all.
 */
export async function storeRecords(loaded: CurveRecord[], edited: CurveRecord[]) {
  const stored = new Map(loaded.map((record) => [record.id, record]))
  const nameOf = (id: string) => stored.get(id)?.welder_name
  const isTaken = (name: string) => [...stored.values()].some((one) => one.welder_name === name)
  let [tookAny, tookAll] = [false, true]

  async function attempt(request: Promise<unknown>) {
    try {
      await request
      return (tookAny = true)
    } catch (error) {
      if (isHandled(error)) return (tookAll = false)
      throw error
    }
  }

  async function rename(id: string, name: string) {
    const record = stored.get(id)!
    const names = { old_name: record.welder_name, name }
    const isRenamed = await attempt($service(api.welderCurveRename, 'post', names))
    return isRenamed && !!stored.set(id, { ...record, welder_name: name })
  }

  for (const { id, welder_name: name } of loaded) {
    if (edited.some((one) => one.id === id)) continue
    if (await attempt($service(api.welderCurveDelete, 'post', { name }))) stored.delete(id)
  }

  // A record waits until its name is free. Of those that trade names, one steps aside first.
  let waiting = edited.filter(({ id, welder_name }) => stored.has(id) && nameOf(id) !== welder_name)
  const waitsForOne = ({ welder_name }: CurveRecord) =>
    waiting.some(({ id }) => nameOf(id) === welder_name)
  while (waiting.length) {
    const next = waiting.find((one) => !waitsForOne(one))
    const { id, welder_name } = next ?? waiting[0]
    if (next && !isTaken(welder_name)) await rename(id, welder_name)
    if (next || !(await rename(id, id))) waiting = waiting.filter((one) => one.id !== id)
  }

  for (const curve of edited) {
    const { id, welder_name } = curve
    if (
      isSame(
        curve,
        loaded.find((one) => one.id === id),
      )
    )
      continue
    // A save replaces whatever has that name.
    const isOwnName = stored.has(id) ? nameOf(id) === welder_name : await isFree(welder_name)
    if (!isOwnName) tookAll = false
    else if (await attempt($service(api.welderCurve, 'post', { curve }))) stored.set(id, curve)
  }
  return { stored: [...stored.values()], tookAny, tookAll }
}

/** The box may hold more than was loaded: a record whose rename failed, or all, if the list couldn't be read. */
async function isFree(name: string) {
  const stored = await readRecords().catch(() => undefined)
  const isTaken = stored?.some(({ welder_name }) => welder_name === name)
  if (isTaken) toast(t('weldingNameSpace.Name already exist'), 'error')
  return isTaken === false
}
