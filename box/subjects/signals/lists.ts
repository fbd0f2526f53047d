import { IoType } from '@/shared/robot/constants'
import type { IoViewEntry } from '@/shared/wire/pickers'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import type { Side, Signal } from './table'

const BUSES: Record<number, string | undefined> = { 5: 'MODBUS', 7: 'PROFINET', 8: 'EIP' }

/** By which keyboards ask for it. */
const signalTypeOf = ({ interfaceType, type }: Signal) =>
  BUSES[interfaceType] ??
  (type === IoType.DIGITAL || type === IoType.BOOLEAN ? 'Digital' : 'Analog')

const entry = (signal: Signal): IoViewEntry => {
  const { name, defaultName, type, interfaceType, action, enableStatus, range } = signal
  return {
    name,
    defaultName,
    type,
    interfaceType,
    action,
    enableStatus,
    workingModeCurrent: true,
    ...range,
  }
}

export function lists({ signals }: Box): Routes {
  const list = (wanted: string, kindOf: (signal: Signal) => string | undefined) => {
    const shown = signals.all.filter(
      (one) => one.view && (wanted === 'All' || wanted === kindOf(one)),
    )
    const on = (side: Side) => shown.filter((one) => one.side === side).map(entry)
    return { input: on('input'), output: on('output') }
  }
  return {
    'GET /api/installation/general/io/view': ({ view }) => list(view, (signal) => signal.view),
    'GET /api/installation/general/io/query-list-for-keyboard': ({ signalType }) =>
      list(signalType, signalTypeOf),
  }
}
