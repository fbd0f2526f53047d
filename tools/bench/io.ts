/*
 * Measures how busy the I/O screen keeps the browser, first with the channels and then with the
 * EtherNet/IP registers. Each time the box's values are changed on a timer while `shareWhile` lets
 * the page settle and then takes the share. The registers are set up before the screen is opened,
 * so both views find their content ready.
 */
import {
  EIP_OFFSETS,
  EIP_TOPICS,
  EipSignalDirection,
  EipSignalKind,
} from '@/shared/wire/ethernet-ip'
import { openPage } from '@test/helpers/browser'
import type { Box } from '../../box/box'
import { signalsOfKind } from '../../box/subjects/signals/channels'
import { wordRegister } from '../../box/subjects/signals/registers'
import { busyShare } from '../metrics'

const SHARE_TIME = 20_000 // ms
const SETTLING = 5000
const PER_SIDE = 32 // registers

/** The I/O screen's share of one core while all that it shows keeps changing. */
export default async function io() {
  const { page, box, close } = await openPage({ pace: 1 })
  const session = await page.context().newCDPSession(page)
  // The changes begin before the settling time and last until the share is taken, so the opening
  // of a view is not counted but its steady work is. `round` starts at 0 for each measurement.
  async function shareWhile(change: (round: number) => void, every: number) {
    let round = 0
    const changing = setInterval(() => change(round++), every)
    await page.waitForTimeout(SETTLING)
    const share = await busyShare(session, SHARE_TIME)
    clearInterval(changing)
    return share
  }

  box.installation.set({ signals: {}, eipSignals: registerSignals() })
  box.switches.stirInputs(true)
  await page.getByRole('button', { name: 'I/O', exact: true }).tap()
  await page.getByRole('switch', { name: 'DO00' }).waitFor()
  const channels = await shareWhile((round) => changeOutputs(box, round), 300)
  box.switches.stirInputs(false)

  await page.getByRole('tab', { name: 'EtherNet/IP' }).tap()
  // Rows count from 0, so this waits for number 63, the last of 32 inputs and 32 outputs.
  await page
    .locator('.row')
    .nth(2 * PER_SIDE - 1)
    .waitFor()
  const registers = await shareWhile((round) => changeRegisters(box, round), 50)
  await close()

  return [
    { name: 'io-share', value: channels, unit: '%' },
    { name: 'io-registers-share', value: registers, unit: '%' },
  ]
}

/**
 * A register takes two bytes, so place 3 lies 6 bytes after the first. The four formats take
 * turns: place 5 is shown as Int16.
 */
const registerSignals = () =>
  [EipSignalDirection.Input, EipSignalDirection.Output].flatMap((signalType) =>
    Array.from({ length: PER_SIDE }, (_, place) => ({
      id: signalType * PER_SIDE + place,
      signalType,
      ioType: EipSignalKind.Register,
      byteOffset: EIP_OFFSETS[signalType].min + 2 * place,
      bitOffset: 0,
      valueFormat: (['UInt16', 'Int16', 'BIN', 'HEX'] as const)[place % 4],
    })),
  )

/**
 * Digital outputs flip at each round. Analog ones climb from 4 to 9.9 in steps of 0.1 and start
 * again at round 60.
 */
function changeOutputs(box: Box, round: number) {
  for (const output of signalsOfKind(box, 'digitalOutput')) output.write(round % 2)
  for (const output of signalsOfKind(box, 'analogOutput')) output.write(4 + (round % 60) / 10)
}

/**
 * Adding the place gives neighbours different values, and each register changes at every round, so
 * no row can be skipped as unchanged.
 */
function changeRegisters(box: Box, round: number) {
  for (const first of Object.values(EIP_TOPICS))
    for (let place = 0; place < PER_SIDE; place++)
      wordRegister(box, first + place).write(round + place)
}
