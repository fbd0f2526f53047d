/*
 * Measures the Modbus signals tab in two ways: how fast it opens, and how busy the page is while
 * the values change. The same opened page serves both, and the tab left open by the last timed
 * turn is the one that gets the changing values. The filling of the box is exported, as the bench
 * of the installation pages uses it too.
 */
import { ModbusSignalType } from '@/shared/wire/modbus'
import { openPage } from '@test/helpers/browser'
import { openInstallationPage } from '@test/helpers/installation'
import type { Box } from '../../box/box'
import { median } from '../median'
import { busyShare } from '../metrics'

const SIGNALS = 200
const TIMES = 7
const SHARE_TIME = 20_000 // ms
const { registerInput } = ModbusSignalType

/**
 * Replaces the signals and keeps the other Modbus data. The four formats take turns, so address 5
 * is shown as Int16.
 */
export function fillModbus({ installation }: Box) {
  const signals = Array.from({ length: SIGNALS }, (_, address) => ({
    id: `bench ${address}`,
    name: `Register_${address}`,
    device_name: 'PLC',
    signal_type: registerInput,
    signal_address: address,
    value_format: (['UInt16', 'Int16', 'BIN', 'HEX'] as const)[address % 4],
  }))
  installation.set({ modbus: { ...installation.data.modbus, signals } })
}

/** The Modbus page with 200 signals: from the tap on their tab to the rows, and its cost while all values change. */
export default async function signals() {
  const open = await openPage({ pace: 1 })
  const { page, box } = open
  fillModbus(box)
  const times: number[] = []
  for (let turn = 0; turn < TIMES; turn++) {
    const area = await openInstallationPage(open, 'MODBUS')
    times.push(await area.getByRole('tab', { name: 'Signals' }).evaluate(timeToValues))
  }

  // The table draws its rows as it is scrolled: all are to be there.
  const rows = page.locator('.page-area .row')
  // Scrolling to the last row makes the table draw further ones, until 200 are there.
  while ((await rows.count()) < SIGNALS) await rows.last().scrollIntoViewIfNeeded()
  let round = 0
  const changing = setInterval(() => {
    round++
    // Adding the round to the address gives each register a new value every time: address 7 gets
    // 8, then 9. At ten rounds a second that is up to 2000 changes.
    for (let address = 0; address < SIGNALS; address++)
      box.switches.setDeviceValue('PLC', registerInput, address, round + address)
  }, 100)
  const share = await busyShare(await page.context().newCDPSession(page), SHARE_TIME)
  clearInterval(changing)
  await open.close()

  return [
    { name: 'signals-open', value: median(times), unit: 'ms' },
    { name: 'signals-share', value: share, unit: '%' },
  ]
}

async function timeToValues(tab: HTMLElement) {
  await new Promise(requestAnimationFrame)
  const start = performance.now()
  tab.click()
  while (!document.querySelector('.row .register-field')) await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  return performance.now() - start
}
