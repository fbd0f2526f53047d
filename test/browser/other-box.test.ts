/*
 * Plays a day of use in a browser against a box whose route answers are rewritten on their way
 * out, once with a tree program and once with a document. The rewriting wraps the handlers in the
 * route table, so the page meets the other form while the box's own switches and settings can
 * still be checked as plain numbers and booleans. The steps build on each other: the program put
 * together first is saved, played and stopped, and the toasts noted from the start are judged at
 * the end.
 */
import { expect, onTestFinished, test } from 'vitest'
import type { Box } from '@box/box'
import { isRecord } from '@/shared/wire/shape'
import { openPage, tapKeys } from '@test/helpers/browser'
import { inForms } from '@test/helpers/logic'
import { powerUpByTouch } from '@test/helpers/power'
import { programScreen, SIDES, type Side } from '@test/helpers/program'
import { openPanel } from '@test/helpers/settings'
import { noteToasts } from '@test/helpers/toasts'

/** What a program's file holds comes as it was saved, and some switches of the customization must be exactly true. */
const AS_IT_IS = ['VuroProgram', 'programNode', 'GET /api/settings/system/customization']

/** The same in another form: null for nothing, 1 for yes, and numbers as texts. */
function otherForm(value: unknown): unknown {
  // Each value is changed once: true becomes the number 1 and not the text '1', and 0 becomes '0',
  // not null. So { on: true, speed: 50, list: [] } turns into { on: 1, speed: '50', list: null }.
  if (value === '' || value === undefined) return null
  if (typeof value === 'boolean') return Number(value)
  if (typeof value === 'number') return String(value)
  if (Array.isArray(value)) return value.length ? value.map(otherForm) : null
  if (!isRecord(value)) return value
  const fields = Object.entries(value)
  // A name in AS_IT_IS keeps its whole value, with all that is nested in it.
  return Object.fromEntries(
    fields.map(([name, one]) => [name, AS_IT_IS.includes(name) ? one : otherForm(one)]),
  )
}

/**
 * Replaces the handlers in place. Object.entries has listed the old ones beforehand, so none is
 * wrapped twice.
 */
function answerOtherwise({ routes }: Box) {
  const all = routes as Record<string, (...call: unknown[]) => unknown>
  for (const [service, serve] of Object.entries(all)) {
    if (AS_IT_IS.includes(service)) continue
    all[service] = async (...call) => {
      const said = await serve(...call)
      // Bytes have no fields to rewrite.
      return said instanceof Uint8Array ? said : otherForm(said)
    }
  }
}

test.each<Side>(['tree', 'document'])(
  'a day at a box that answers in another form, whose program is a %s',
  async (side) => {
    const open = await openPage(SIDES[side], answerOtherwise)
    onTestFinished(open.close)
    const { page, box } = open
    await noteToasts(page)
    const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
    const screen = programScreen(open)

    await powerUpByTouch(page)

    await screen.open()
    await screen.newProgram()
    await screen.add('Wait')
    await inForms(screen).radio('Wait for Digital Input:').tap()
    await screen.choose('Di.Input', 'DI03')
    await screen.untilTaken()
    await inForms(screen).button('High').tap() // it is low: the program runs until it is stopped
    await screen.fileMenu('Save', 'Save As')
    await page.getByRole('dialog').locator('footer .field').tap()
    await tapKeys(page, ...'day', 'confirm')
    await button('Confirm').tap()
    await expect.poll(screen.fileName).toContain('day')
    await screen.play()
    await screen.untilRunState('Running')
    await button('Stop').tap()
    await screen.untilRunState('Stopped')

    await button('I/O').tap()
    await page.getByRole('switch', { name: 'DO00' }).tap()
    await expect.poll(() => box.switches.getSignal('DO00')).toBe(1)

    await openPanel(page, 'Navigation Bar')
    await page.getByRole('switch', { name: 'Speed change allowed in auto mode' }).tap()
    await expect.poll(() => box.settings.now.speedInAutomatic).toBe(false)
    expect(
      (await page.evaluate(() => shownToasts)).filter((text) => /error|fail/i.test(text)),
    ).toEqual([])
  },
  120_000,
)
