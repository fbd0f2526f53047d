/*
 * Supplies the choices for serial line settings, and the check and message for a port that is
 * already in use.
 */
import { toast } from '@/kit/toast'
import { BAUD_RATES, DATA_BITS, Parity, STOP_BITS, type ModbusUnit } from '@/shared/wire/modbus'
import { t } from '@/texts'

// What RTU units and the RTU slave have in common.

export const lineOptions = () => ({
  baud: BAUD_RATES,
  parity: [
    { value: Parity.none, label: t('None') },
    { value: Parity.even, label: t('Even') },
    { value: Parity.odd, label: t('Odd') },
  ],
  data_bit: DATA_BITS,
  stop_bit: STOP_BITS,
})

/**
 * An empty port is never in use, so units without a port don't clash.
 */
export const isUnitsPort = (units: readonly ModbusUnit[], port: string) =>
  !!port && units.some(({ unit_mode, serial_port }) => unit_mode === 'RTU' && serial_port === port)

export const tellOfOccupied = (port: string) =>
  void toast(t('The input serial port ("%1") is already occupied', port), 'error')
