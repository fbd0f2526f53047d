/*
 * Manages the Modbus signals: their list, sort order, output locks and changes. Adding, renaming
 * and removing go through the named list, and both renaming and editing end in save, which checks
 * the signal before posting it. Requests that may alter names reload the shared names afterwards,
 * even on failure. The returned methods wrap the inner ones in the page's busy state, so callers
 * should use these.
 */
import { computed, shallowRef } from 'vue'
import { tell } from '@/kit/ask'
import type { Order } from '@/kit/controls/table'
import { $request } from '@/link/api/request'
import { $service } from '@/link/api/service'
import { modbusNames } from '@/link/fieldbus/modbus'
import { modbusRows } from '@/link/fieldbus/modbus-rows'
import { useOutputLocks } from '@/link/fieldbus/output-lock'
import type { RegisterRow } from '@/shared/formats/register-rows'
import { modbusApi as api } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import { ModbusList, ModbusSignalType, type ModbusBatch } from '@/shared/wire/modbus'
import { has } from '@/store/has'
import { t } from '@/texts'
import { useNamedList } from '../../frame/named-list'
import { tellProgram } from '../../frame/tell-program'
import {
  addTo,
  deleteFrom,
  demandSuccess,
  nextTo,
  type Setup,
  type SetupData,
  type Signal,
} from './use-setup'

type SortKey = 'name' | 'device_name' | 'signal_type' | 'signal_address'

export const typeOptions = () => [
  { value: ModbusSignalType.none, label: t('Please select') },
  { value: ModbusSignalType.digitalInput, label: t('Digital Input') },
  { value: ModbusSignalType.digitalOutput, label: t('Digital Output') },
  { value: ModbusSignalType.registerInput, label: t('Register Input') },
  { value: ModbusSignalType.registerOutput, label: t('Register Output') },
]

/** The names may be others afterwards, also when only the answer was lost. */
const thenNames = (request: Promise<unknown>) => request.finally(() => void modbusNames.reload())

/**
 * Shows the reason and throws it as handled, so save stops before any request; the return type
 * lets the compiler narrow what follows the checks.
 */
function refuse(text: string): never {
  void tell(text)
  throw new Handled(text)
}

export function useSignals({ page, busyWith, unlessBusy }: Setup) {
  const list = useNamedList<Signal, SetupData>(page, {
    items: ({ signals }) => signals,
    thing: 'signal',
    idOf: ({ id }) => String(id),
    choosesFirst: false,
    add: () => thenNames(addTo(ModbusList.signals)),
    rename: (signal, name) => save({ ...signal, name }),
    remove: ([{ id }]) => thenNames(deleteFrom(ModbusList.signals, id)),
  })

  const order = shallowRef<Order>()
  const rows = computed(() => {
    // With no column chosen, modbusRows gets no sorting at all.
    const { key, isDescending = false } = order.value ?? {}
    const cellOf = (signal: Signal) => signal[key as SortKey]
    return modbusRows(list.items, key ? { cellOf, isDescending } : undefined)
  })
  const isOutputLocked = useOutputLocks()
  // A row can stand for two signals, so a lock on either one locks it.
  const isLocked = ({ signal, partner }: RegisterRow<Signal>) =>
    isOutputLocked(({ name }) => name === signal.name || name === partner?.name)

  // Counts in the rows as shown, so sorting changes the place; a signal that isn't there gives -1.
  const placeOf = ({ id }: Signal) => rows.value.findIndex(({ signal }) => signal.id === id)

  async function save(signal: Signal) {
    if (!signal.name) refuse(t('The new name cannot be empty.'))
    if (!signal.device_name) refuse(t('Please select device'))
    const request = $request(api.updateSignal, 'post', { ...signal, index: placeOf(signal) })
    // The reply must also report success as 1, or the change fails despite code 200.
    await thenNames(request.then((reply) => demandSuccess(reply, Number(reply.success) === 1)))
  }

  // Lays the edits over the signal as it is when the change runs, since the caller's copy may be
  // older. The program is told only when the type was among the edits.
  async function edit(signal: Signal, edits: Partial<Signal>) {
    const isTaken = await list.change((now) => save({ ...now, ...edits }), signal)
    if (isTaken && 'signal_type' in edits) await tellProgram('signal')
  }

  async function add() {
    const before = list.chosen
    await list.add()
    // Without modbusPages, the choice returns to what it was before the addition.
    if (!has.modbusPages) list.choose(before)
  }

  async function addBatch(batch: ModbusBatch) {
    const isTaken = await page.change(() => thenNames($service(api.batchAddSignal, 'post', batch)))
    if (isTaken) await tellProgram('signal')
    return isTaken
  }

  async function removeChosen() {
    if (!list.chosen) return
    // Taken before the removal, when the row can still be found. Of three rows, removing place 2
    // leaves two, and nextTo then picks place 1.
    const place = placeOf(list.chosen)
    if (await list.remove()) list.choose(nextTo(rows.value, place)?.signal)
  }

  return {
    list,
    order,
    rows,
    isLocked,
    // unlessBusy gets a function it can decline to start, while busyWith gets a promise that is
    // already under way.
    add: () => unlessBusy(add),
    addBatch: (batch: ModbusBatch) => busyWith(addBatch(batch)),
    remove: () => unlessBusy(removeChosen),
    rename: (signal: Signal, name: string) => busyWith(list.rename(name, signal)),
    edit: (signal: Signal, edits: Partial<Signal>) => busyWith(edit(signal, edits)),
  }
}
export type Signals = ReturnType<typeof useSignals>
