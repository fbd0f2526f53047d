/*
 * Opens the same program against interfaces of different versions and checks what the forms offer.
 * Each row of the table gets a page of its own, on which three steps are selected to collect the
 * gated labels, before the script and the Event are looked at.
 */
import { expect, onTestFinished, test } from 'vitest'
import { openPage } from '@test/helpers/browser'
import { inForms } from '@test/helpers/logic'
import { programScreen } from '@test/helpers/program'
import { assign, main, node, programOf, wait, waitFor } from '@test/helpers/programs'

const program = () =>
  programOf(
    main(
      assign('n', '1'),
      node('Set'),
      waitFor('DI00'),
      node('Script', { use_file: true, file_path: '/logic/summary.lua' }),
    ),
    node('Event', { expressionValue: 'DI00' }, wait(1)),
  )

test.each([
  ['1.34.0', ['Rename', 'Timeout Termination', 'Timeout']],
  ['1.12.0', ['Timeout']],
  ['1.6.0', []],
])('the forms offer what an interface of %s can do', async (interfaceVersion, offered) => {
  const open = await openPage({ interfaceVersion })
  onTestFinished(open.close)
  const screen = programScreen(open)
  const { form } = screen
  open.box.files.write('/forms.pro', JSON.stringify(program()))
  await screen.open()
  await screen.openFile('forms')

  const found: string[] = []
  for (const [title, always, gated] of [
    ['n:=1', 'Operator', 'Rename'],
    ['Set No Action', 'Increment configure variable by one:', 'Timeout Termination'],
    ['Wait: DI00==High', 'No Wait', 'Timeout'],
  ]) {
    await screen.select(title)
    await form.getByText(always, { exact: true }).waitFor()
    // count() does not wait, so the label that is there in every version is awaited first; a form
    // not yet drawn would otherwise pass for one without the control.
    if (await form.getByText(gated, { exact: true }).count()) found.push(gated)
  }
  expect(found).toEqual(offered)

  await screen.select('summary.lua')
  await form.getByText('good parts').waitFor()

  await screen.select('Event DI00')
  const condition = form.getByRole('textbox')
  // The newest version ends here with a locked condition; the other two must accept a new one.
  if (interfaceVersion === '1.34.0') return expect(await condition.isDisabled()).toBe(true)
  await condition.fill('n > 1')
  await screen.select('n:=1')
  await expect.poll(inForms(screen).steps).toContain('Event n > 1')
})
