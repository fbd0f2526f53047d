/*
 * Manages the Modbus units, which share one list but are counted separately by mode, TCP or RTU.
 * Edits and renames are posted whole through save, while new units come from a different service
 * for each mode. Serial ports are checked against the other tabs' data before they are set.
 * Connection tests live apart from the page's data, in a map that is cleared when another
 * installation is opened.
 */
import { computed, shallowReactive } from 'vue'
import { ask } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { $request } from '@/link/api/request'
import { $service } from '@/link/api/service'
import { currentInstallation, onOtherInstallation } from '@/link/installation/current'
import { modbusApi as api } from '@/shared/paths'
import { ModbusList, type ModbusUnit } from '@/shared/wire/modbus'
import { t } from '@/texts'
import { useNamedList } from '../../frame/named-list'
import { faultOfUnit } from './connection-test'
import { isUnitsPort, tellOfOccupied } from './serial-line'
import { addTo, deleteFrom, demandSuccess, nextTo, type Setup, type SetupData } from './use-setup'

export type UnitMode = ModbusUnit['unit_mode']

export function useUnits({ page, busyWith, unlessBusy }: Setup) {
  const list = useNamedList<ModbusUnit, SetupData>(page, {
    items: ({ units }) => units,
    idOf: ({ id }) => String(id),
    choosesFirst: false,
    rename: (unit, name) => save({ ...unit, name }),
    remove: ([{ id }]) => deleteFrom(ModbusList.units, id),
  })
  const ofMode = (mode: UnitMode) => list.items.filter(({ unit_mode }) => unit_mode === mode)

  function save(unit: ModbusUnit): Promise<unknown> {
    // The index counts only units of the same mode: in the order TCP, RTU, TCP, the last has index
    // 1. An unknown unit gets the place after the last.
    const table = ofMode(unit.unit_mode)
    const place = table.findIndex(({ id }) => id === unit.id)
    return $service(api.updateUnit, 'post', { ...unit, index: place < 0 ? table.length : place })
  }

  function edit(unit: ModbusUnit, edits: Partial<ModbusUnit>) {
    // Editing a unit also chooses it.
    list.choose(unit)
    return list.change((now) => save({ ...now, ...edits }), unit)
  }

  async function addRtuUnit() {
    const reply = await $request(api.rtuUnitAdd, 'post')
    demandSuccess(reply, reply.data)
  }

  async function add() {
    const mode = await ask({
      owner: 'installation',
      title: t('Select unit mode'),
      text: t('Please select the unit mode:'),
      buttons: { TCP: t('TCP mode'), RTU: t('RTU mode') },
    })
    // Closing the question without an answer adds nothing. The page isn't marked busy until a mode
    // is picked.
    if (!mode) return
    await unlessBusy(async () => {
      const added = await list.add(mode === 'TCP' ? () => addTo(ModbusList.units) : addRtuUnit)
      // A new RTU unit that arrives with 0 stop bits is set to 1 at once.
      if (mode === 'RTU' && added?.stop_bit === 0) await edit(added, { stop_bit: 1 })
    })
  }

  async function removeChosen() {
    const gone = list.chosen
    if (!gone) return
    // The place is taken among units of one mode, so the next choice stays in the same table.
    const place = ofMode(gone.unit_mode).indexOf(gone)
    if (await list.remove()) list.choose(nextTo(ofMode(gone.unit_mode), place))
  }

  /** While the slave is off, units may share a port that is typed: one line can hold several devices. */
  function setPort(unit: ModbusUnit, serial_port: string) {
    const { units, slave } = page.data!
    const isUsed = isUnitsPort(units, serial_port) || slave?.rtu.device === serial_port
    // A slave that couldn't be read counts as on, so a port in use is then refused.
    const mayBeOn = slave?.rtu.is_open ?? true
    if (serial_port && mayBeOn && isUsed) return tellOfOccupied(serial_port)
    return edit(unit, { serial_port })
  }

  /** The connection tests by the unit and the address that each has tried: of others they say nothing. */
  const tests = shallowReactive(new Map<string, 'testing' | 'success' | 'failed'>())
  // The address is part of the key, so after a change of port from 502 to 503 the unit is untested
  // again.
  const keyOf = ({ id, ip, port }: ModbusUnit) => `${id} ${ip}:${port}`
  onOtherInstallation(() => tests.clear())
  async function test(unit: ModbusUnit) {
    const meant = currentInstallation.value
    const key = keyOf(unit)
    tests.set(key, 'testing')
    const fault = await faultOfUnit(unit)
    // The installation changed during the test, so the result is dropped without a message.
    if (currentInstallation.value !== meant) return void tests.delete(key)
    tests.set(key, fault ? 'failed' : 'success')
    toast(fault ?? t('Test successful.'), fault ? 'error' : 'success')
  }

  return {
    list,
    names: computed(() => list.items.map(({ name }) => name)),
    ofMode,
    add,
    remove: () => unlessBusy(removeChosen),
    rename: (unit: ModbusUnit, name: string) => busyWith(list.rename(name, unit)),
    edit,
    setPort,
    // Looks up the unit's present address, so an earlier result shows again if the old address is
    // restored.
    testOf: (unit: ModbusUnit) => tests.get(keyOf(unit)) ?? 'untested',
    test,
  }
}
export type Units = ReturnType<typeof useUnits>
