/*
 * Measures how long installation pages take to show their rows after a tap on their tile. One
 * browser page and one box serve the whole list: before a page's turns its fill puts data into the
 * box, and that data stays there for the pages after it. The timing itself runs inside the
 * browser, so the test process's delays do not count. Each page yields two figures, the median of
 * seven openings and the first opening alone.
 */
import { openPage } from '@test/helpers/browser'
import { enableSensor } from '@test/helpers/force-sensor'
import { openSection, sectionOf } from '@test/helpers/installation'
import type { Box } from '../../box/box'
import { median } from '../median'
import { fillModbus } from './signals'

const TIMES = 7

interface Measured {
  name: string
  /** Of the page. */
  key: string
  /** Gives the box what the page is measured with. */
  fill?(box: Box): void
}

/**
 * Copies the first entry fifty times under new names, with the default mark on place 0 alone. The
 * copies are shallow, so nested values are shared between them.
 */
const fifty = <Entry>([first]: Entry[]) =>
  Array.from({ length: 50 }, (_, place) => ({ ...first, name: `Tool_${place}`, isDefault: !place }))

const PAGES: Measured[] = [
  { name: 'grippers', key: 'Grippers', fill() {} },
  { name: 'conveyors', key: 'ConveyorBelt', fill() {} },
  { name: 'cameras', key: 'Camera' },
  {
    name: 'tcp',
    key: 'TCP',
    fill: ({ installation }) => installation.set({ tcps: fifty(installation.data.tcps) }),
  },
  {
    name: 'payload',
    key: 'Payload',
    fill: ({ installation }) => installation.set({ payloads: fifty(installation.data.payloads) }),
  },
  { name: 'tool-io', key: 'ToolIO', fill: enableSensor },
  {
    name: 'io-setup',
    key: 'IOSetup',
    fill({ signals }) {
      for (const { name, defaultName } of signals.all)
        signals.configure(name, {
          name: `Signal at ${defaultName}`,
          inputAction: 4,
          outputAction: 3,
        })
    },
  },
  { name: 'modbus', key: 'MODBUS', fill: fillModbus },
  {
    name: 'variables',
    key: 'Variables',
    // The existing variables are repeated in turn: with three of them, place 4 copies number 1.
    // The new names keep the 500 apart.
    fill({ installation }) {
      const few = installation.data.variables
      const variables = Array.from({ length: 500 }, (_, place) => ({
        ...few[place % few.length],
        name: `variable_${place}`,
      }))
      installation.set({ variables })
    },
  },
  { name: 'profinet', key: 'Profinet' },
  { name: 'ethernet-ip', key: 'EtherNetIp' },
  { name: 'gateway', key: 'ICMGateway' },
]

/** From the tap on a tile until the rows of its page are drawn. The first opening loads the page's code too. */
export default async function pages() {
  const open = await openPage()
  const figures = []
  for (const { name, key, fill } of PAGES) {
    fill?.(open.box)
    const times: number[] = []
    for (let turn = 0; turn < TIMES; turn++) {
      // Brings the tiles back, since the turn before has left the page open.
      await openSection(open, sectionOf(key))
      times.push(await open.page.locator(`[data-page="${key}"]`).evaluate(timeToRows))
    }
    figures.push(
      { name: `page-open ${name}`, value: median(times), unit: 'ms' },
      { name: `page-open ${name}, first`, value: times[0], unit: 'ms' },
    )
  }
  await open.close()
  return figures
}

/**
 * Runs in the browser, so it can use nothing from this module.
 */
async function timeToRows(tile: HTMLElement) {
  await new Promise(requestAnimationFrame)
  const start = performance.now()
  tile.click()
  while (
    !document.querySelector(
      '.page-area :is(.row, .segmented-choice, .named-list .side-menu, [role=switch]:enabled)',
    )
  )
    await new Promise(requestAnimationFrame)
  // Rows found in a frame callback are not painted yet; the next callback comes after that frame.
  await new Promise(requestAnimationFrame)
  return performance.now() - start
}
