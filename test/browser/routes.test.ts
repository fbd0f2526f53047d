/*
 * Keeps a set of the pages and node kinds still to be checked, and strikes each off once a box has
 * shown it in all languages. visitBox opens a box inside a host and returns the functions that
 * walk through it, and onBox wraps one such visit in a block of tests. The boxes share the set, so
 * a later one checks only the pages and forms the earlier ones didn't have. The last test wants
 * the set empty, and therefore fails when it is run without the blocks before it.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, onTestFinished, test, vi } from 'vitest'
import type { Kind } from '@/program/model/kind'
import { everyNode } from '@/program/model/outline'
import type { PageRecord } from '@/screens/installation/frame/record'
import { needsAdmin, panels } from '@/screens/settings/panels'
import found from '@/start/nodes'
import { routes } from '@/start/routes'
import type { Language } from '@/texts/rows'
import { openPage, openStart, untilConnected } from '@test/helpers/browser'
import { openHost } from '@test/helpers/host'
import { openSection } from '@test/helpers/installation'
import { faultsInLanguages, watchRequests } from '@test/helpers/languages'
import { setAdminPassword } from '@test/helpers/settings'
import { WELDING_BOX } from '@test/helpers/welding'
import type { BoxOptions } from '../../box/box'
import { main, node, programOf, type Plan } from '../../box/examples/build'

// Every screen, configuration page, settings panel and node form, in six languages. All are found by their records:
// one that none of the boxes here offers fails the last test.

vi.mock('@/shell/Layout.vue', () => ({ default: {} })) // only the addresses are wanted
vi.setConfig({ testTimeout: 400_000 })

const pageRecords = import.meta.glob<PageRecord>('@/{screens,plugins}/*/pages/*/page.ts', {
  eager: true,
  import: 'default',
})
const kinds = found.map(({ kind }) => kind)
/**
 * The strings must be the very ones that look is given, or nothing is struck off. Names such as
 * 'panel …' or 'tiles of …' aren't in the set, and deleting them does nothing.
 */
const unseen = new Set([
  ...Object.values(pageRecords).map(({ key }) => `page ${key}`),
  ...kinds.map(({ type }) => `node ${type.document}`),
])

async function visitBox(options: Partial<BoxOptions>, plans: Plan[] = []) {
  const open = await openStart(options)
  const { box } = open
  await open.page.goto('about:blank') // only a host can change the language on any screen
  if (plans.length) {
    box.files.writeWithFolders('/all.pro', JSON.stringify(programOf(...plans)))
    box.openProgram.load('/all.pro')
  }
  const page = await openHost(open)
  // The watch begins before the wait for the connection, so that requests made while connecting
  // are waited for too.
  const untilAnswered = watchRequests(page)
  await untilConnected(page)

  async function look(what: string) {
    await untilAnswered()
    // A soft expectation notes the failure and goes on, so one faulty screen doesn't hide those
    // after it. The name is struck off even then, which leaves the last test with only what was
    // never reached.
    expect.soft(await faultsInLanguages(page), what).toEqual([])
    unseen.delete(what)
  }

  async function goTo(address: string) {
    await page.evaluate((address) => (location.hash = address), address)
    // For '/Setting?panel=X' this waits until the hash is just '#/Setting', that is, until the
    // page has taken the query off the address.
    await page.waitForURL((url) => url.hash === `#${address.replace(/\?.*/, '')}`)
    await untilAnswered()
  }

  async function pages() {
    await goTo('/installation')
    const tabs = page.locator('.installation > header').getByRole('tab')
    await tabs.first().waitFor()
    for (const section of await tabs.allInnerTexts()) {
      await openSection({ page, box }, section)
      // The tiles are read only when the tab is the selected one, or they could still be those of
      // the section before.
      await tabs.filter({ hasText: section }).and(page.locator('[aria-selected=true]')).waitFor()
      const tiles = page.locator('[data-page]')
      const keys = await tiles.evaluateAll((all) => all.map((one) => one.dataset.page))
      // With the keys a and b on show and a already struck off, only b is opened. If nothing is
      // left, the tiles of the section aren't looked at either.
      const wanted = keys.filter((key) => unseen.has(`page ${key}`))
      if (wanted.length) await look(`tiles of ${section}`)
      for (const key of wanted) {
        await page.locator(`[data-page="${key}"]`).tap()
        await page.locator('.page-area[aria-busy="false"] > *').first().waitFor()
        await look(`page ${key}`)
        // An open page covers the tiles, so the section is opened again before the next key is
        // tapped.
        await openSection({ page, box }, section)
      }
    }
  }

  async function forms() {
    await goTo('/program')
    for (const [index, { labelName }] of everyNode(box.openProgram.nodes).entries()) {
      // Of several nodes of one kind only the first is opened, since look strikes the kind off.
      if (!unseen.has(`node ${labelName}`)) continue
      await select(page, index + 1)
      await page.locator('.node-form').first().waitFor()
      await look(`node ${labelName}`)
    }
  }

  return { ...open, page, look, goTo, pages, forms }
}

/** Rows out of sight aren't drawn. */
async function select(page: Page, line: number) {
  const number = page.locator('.line', { hasText: new RegExp(`^0?${line}$`) })
  const row = page.getByRole('treeitem').filter({ has: number })
  // This scrolls only downwards, to the last row drawn so far, until the wanted one exists.
  // Callers must therefore ask for lines in rising order, and for a line that doesn't exist it
  // would go on until the test times out.
  while (!(await row.count())) await page.getByRole('treeitem').last().scrollIntoViewIfNeeded()
  await row.locator('.node').tap()
  await row.and(page.locator('[aria-selected=true]')).waitFor()
}

/** A program with each of these kinds, inside whatever it needs around it. */
function programWith(chosen: Kind[]) {
  const named = (type: string) => kinds.find((kind) => kind.type.document === type)!
  // Wraps a node in the first kind it may stand in, then wraps that one likewise, until a kind
  // needs nothing around it. If A must be within B and B is free, the result is B with A inside.
  const housed = (kind: Kind, ...children: Plan[]): Plan => {
    const plan = node(kind.type.document, {}, ...children)
    return kind.place?.within ? housed(named(kind.place.within[0]), plan) : plan
  }
  // These two are not added here but stay in the set of the unseen, so main has to bring them
  // along.
  const added = chosen.filter(({ type }) => !['InitVariables', 'Program'].includes(type.document))
  // Kinds marked isTop go beside the main program, and those without the mark become steps in it.
  const [top, steps] = [true, false].map((isTop) =>
    added.filter(({ place }) => !!place?.isTop === isTop).map((kind) => housed(kind)),
  )
  return [main(...steps), ...top]
}

const isOfTree = ({ only, tile }: Kind) => only !== 'document' && !tile?.plugIn
const isWelding = ({ type }: Kind) => type.document === 'Welding'

/**
 * Set in the beforeAll of each block. The callback given to onBox runs earlier, while tests are
 * being collected, so visit may be read only inside a test.
 */
let visit: Awaited<ReturnType<typeof visitBox>>

function onBox(name: string, options: Partial<BoxOptions>, plans: Plan[], tests: () => void) {
  describe(name, () => {
    beforeAll(async () => void (visit = await visitBox(options, plans)))
    afterAll(() => visit.close())
    tests()
    test('configuration pages', () => visit.pages())
  })
}

const FULLY_EQUIPPED = {
  robotType: 'VRS5',
  capabilities: { hasHandleIntergated: true, handleModelType: 1, hasBaseLedIntergated: true },
} satisfies Partial<BoxOptions>

onBox('a box with a tree', FULLY_EQUIPPED, programWith(kinds.filter(isOfTree)), () => {
  test.each(routes[0].children!.map(({ path }) => path))('%s', async (path) => {
    await visit.goTo(path)
    await visit.look(path)
  })

  test('settings', async () => {
    const { page, box, goTo, look } = visit
    setAdminPassword(box, 'a')
    // The language panel isn't reached in a host and has its own test below.
    for (const panel of panels.filter(({ value }) => value !== 'Language')) {
      await goTo(`/Setting?panel=${panel.value}`)
      if (needsAdmin(panel)) await unlock(page, 'a')
      await page.locator(`[data-panel="${panel.value}"] .page-frame`).first().waitFor()
      await look(`panel ${panel.value}`)
    }
  })

  test('node forms', () => visit.forms())
})

async function unlock(page: Page, password: string) {
  const dialog = page.getByRole('dialog')
  await dialog.locator('.field').tap()
  await page.locator('.keyboard input').fill(password) // in a host there are no letter keys
  await page.keyboard.press('Enter')
  await dialog.getByRole('button', { name: 'Unlock' }).tap()
}

const WITH_PLUG_INS = {
  customization: {
    enableAgv: true,
    enableVisionLocalization: true,
    enableMMVision: 1,
    enableEncryption: 1,
  },
} satisfies Partial<BoxOptions>
/**
 * What the first box leaves out, except Welding, which the welding box covers with the program it
 * starts with.
 */
const ofPlugIns = kinds.filter((kind) => !isOfTree(kind) && !isWelding(kind))

onBox('a box with plug-ins', WITH_PLUG_INS, programWith(ofPlugIns), () => {
  test('node forms', () => visit.forms())
})

onBox('a welding box', WELDING_BOX, [], () => {
  test('its job', async () => {
    await visit.goTo('/program')
    await visit.look('node Welding')
  })
})

// It has no tests of its own: only configuration pages that no box before it offered are looked
// at.
onBox('an old box', { interfaceVersion: '1.3.0' }, [], () => {})

// Only a browser has this panel, and there the page takes its language from the box when it connects.
test('the language panel', async () => {
  const { page, box, close } = await openPage()
  onTestFinished(close)
  async function show(_: Page, lang: Language) {
    box.settings.set({ lang })
    await page.reload()
    await page.locator(`html[lang="${lang.replace('_', '-')}"]`).waitFor()
    await page.evaluate(() => (location.hash = '#/Setting?panel=Language'))
    await page.locator('[data-panel=Language] .page-frame').waitFor()
  }
  expect(await faultsInLanguages(page, show)).toEqual([])
})

test('no page and no kind of node was left out', () => expect([...unseen]).toEqual([]))
