/*
 * Answers the I/O setup view and the keyboards with signals from the table, split into inputs and
 * outputs. Both routes share `list` and differ in the word by which a signal is matched. `entryOf`
 * gives a signal its form on the wire, which the lists of pins reuse.
 */
import type { IoViewEntry } from '@/shared/wire/pickers'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import { BUSES, isDigital, type Side, type Signal } from './table'

/** By which keyboards ask for it. */
const signalTypeOf = (signal: Signal) =>
  BUSES[signal.interfaceType] ?? (isDigital(signal) ? 'Digital' : 'Analog')

export function entryOf({ installation }: Box, signal: Signal): IoViewEntry {
  const { name, defaultName, type, interfaceType, action, enableStatus, range, waypoint } = signal
  const { initializeIo, programIo } = installation.data.startup
  // Two flags in one number: 1 for the input that initializes the I/O, 2 for the one of the
  // program, 3 if one input does both, 0 for neither.
  const customAction = Number(name === initializeIo) + 2 * Number(name === programIo)
  return {
    name,
    defaultName,
    type,
    interfaceType,
    action,
    enableStatus,
    workingModeCurrent: true,
    ...range,
    ...(signal.side === 'input'
      ? { customAction }
      : waypoint && { objectVariable: { name: waypoint.name }, threshold: waypoint.threshold }),
  }
}

export function lists(box: Box): Routes {
  const list = (wanted: string, kindOf: (signal: Signal) => string | undefined) => {
    // A signal without a view, such as a link pin, is left out even for "All".
    const shown = box.signals.all.filter(
      (one) => one.view && (wanted === 'All' || wanted === kindOf(one)),
    )
    const on = (side: Side) =>
      shown.filter((one) => one.side === side).map((one) => entryOf(box, one))
    return { input: on('input'), output: on('output') }
  }
  return {
    'GET /api/installation/general/io/view': ({ view }) =>
      list(view, (signal) => (BUSES[signal.interfaceType] === view ? view : signal.view)),
    'GET /api/installation/general/io/query-list-for-keyboard': ({ signalType }) =>
      list(signalType, signalTypeOf),
  }
}
