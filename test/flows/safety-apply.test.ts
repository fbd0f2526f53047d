/*
 * Drives the safety flows (apply, leave, save, New) against a started box and answers each dialog
 * the way an operator would. Each test begins with edited safety settings that are stored in the
 * installation but not in force, and with the mark for them set. The flow then runs, and outcome()
 * reads three facts from the box and the store: edited, in force, marked. These are compared with
 * KEPT, DROPPED or APPLIED. Power, unlock and toast are mocked; faults set on the box make single
 * requests fail, hang or lose their reply.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { dialogs } from '@/kit/dialogs/open'
import { fileActions } from '@/screens/installation/files'
import { createHost } from '@/screens/installation/frame/host'
import { applySafety, markUnappliedSafety, mayLeaveSafety } from '@/shell/safety/apply'
import { dispatch, state } from '@/store'
import { freeAddress } from '@test/helpers/address'
import { leave } from '@test/helpers/operator'

/**
 * Hoisted because vi.mock is lifted above the imports; an ordinary constant would not exist yet
 * when the factory reads it.
 */
const powerOffAndWait = vi.hoisted(() => vi.fn())
const unlockSafety = vi.hoisted(() => vi.fn())
vi.mock('@/link/power/power', () => ({ powerOffAndWait }))
vi.mock('@/shell/safety/unlock', () => ({ unlockSafety }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const APPLY = '/api/installation/safety/apply'
const refusal = { refuse: { code: 400, message: 'No' } }
const EDITED = [0, 0, 1, 0, 1, 0]
let box: Box

beforeAll(async () => {
  box = await startBox({ address: await freeAddress() })
  dispatch('ipConnect/backendIP', box.options.address)
})
afterAll(() => box.stop())
beforeEach(() => {
  // After the reset a mocked power-off resolves to nothing, so a test that gets as far as cutting
  // the power sets its own result.
  vi.resetAllMocks()
  box.faults.mendCalls()
  // The fresh installation comes first, since the edit has to differ from what is in force.
  box.installation.create(false)
  box.installation.setSafety({ safetyHome: EDITED })
  // Cuts the leading slash and a four-character ending, so '/cell.ins' would become 'cell'.
  dispatch('data/cacheinstallationName', box.installation.file.slice(1, -4))
  dispatch('data/installationSafetyIsChange', true)
  dispatch('data/installationDataIsChange', false)
  dispatch('data/robotStatusNow', 'PowerOff')
})
afterEach(leave)

/** What the operator reads, and answers. */
async function answer(text: string, button?: string) {
  // Searches the serialised props, so a text is found at whatever depth it stands, and a fragment
  // such as '"source":"edited"' matches too.
  const find = () => dialogs.value.find(({ props }) => JSON.stringify(props).includes(text))
  await expect.poll(find, { message: text }).toBeDefined()
  // Without a button the dialog is answered with undefined, which the flows treat differently from
  // 'cancel'.
  find()!.answer(button)
}
const ASKED = 'Safety settings modified'
const REVIEW = 'Please confirm changes'
/**
 * Arrays are equal by content here because both become the same text, such as '0,0,1,0,1,0'.
 */
const isEdit = ({ safetyHome }: { safetyHome: number[] }) => String(safetyHome) === String(EDITED)
const outcome = () => ({
  isEdited: isEdit(box.installation.data.safety),
  isInForce: isEdit(box.installation.inForce),
  isMarked: state.data.installationSafetyIsChange,
})
const KEPT = { isEdited: true, isInForce: false, isMarked: true }
const DROPPED = { isEdited: false, isInForce: false, isMarked: false }
const APPLIED = { isEdited: true, isInForce: true, isMarked: false }

// Columns: title, flow, answers in order, whether the flow goes on, and the outcome. Cancelling
// the first dialog keeps the edits under Apply but drops them when leaving; a dialog that ends
// without an answer keeps them in both.
test.each([
  ['Apply', applySafety, ['cancel'], false, KEPT],
  ['Apply', applySafety, ['apply', 'cancel'], false, DROPPED],
  ['Apply', applySafety, ['apply', undefined], false, KEPT], // the dialog was taken away
  ['Apply', applySafety, ['apply', 'confirm'], true, APPLIED],
  ['leaving', mayLeaveSafety, ['cancel'], true, DROPPED],
  ['leaving', mayLeaveSafety, [undefined], false, KEPT],
  ['leaving', mayLeaveSafety, ['apply', 'confirm'], true, APPLIED],
])('%s, case %#', async (_, flow, answers, goesOn, expected) => {
  // Not awaited yet, because the flow itself waits for the answers given below.
  const done = flow()
  // Position 0 answers the first question, and a later one the review: ['apply', 'confirm'] is
  // 'apply' to ASKED, then 'confirm' to REVIEW.
  for (const [at, button] of answers.entries()) await answer(at ? REVIEW : ASKED, button)
  expect([await done, outcome()]).toEqual([goesOn, expected])
  // Compares by identity, as the table passes the constant itself. The installation file is
  // written only where the settings came into force.
  expect(box.files.exists(box.installation.file)).toBe(expected === APPLIED)
})

test('an arm that got its power during the review is asked about, and must be off', async () => {
  powerOffAndWait.mockResolvedValue(false)
  const done = applySafety()
  await answer('modified. Apply changes?', 'apply')
  // The arm was off when the flow began; the change between the two dialogs shows that its state
  // is read again after the review.
  dispatch('data/robotStatusNow', 'Idle')
  await answer(REVIEW, 'confirm')
  await answer('will be powered off', 'go')
  await answer('PowerOff failure!')
  expect([await done, outcome()]).toEqual([false, KEPT])
})

test('illegal limits reach neither the review nor the arm', async () => {
  const limits = box.installation.data.safety.jointLimits
  // Lifts each reduced limit 0.1 above the normal one, which makes the pair contradictory.
  const reducedMax = limits.normalMax.map((max) => max + 0.1)
  box.installation.setSafety({ jointLimits: { ...limits, reducedMax } })
  const done = mayLeaveSafety()
  await answer(ASKED, 'apply')
  await answer('is illegal')
  expect([await done, outcome()]).toEqual([false, KEPT])
})

test('a refused apply keeps the safety mark, a refused save the mark of the file', async () => {
  // The order matters: a refused apply leaves the edits pending, so the second pass still has
  // something to apply. There the settings come into force and only the save fails, which leaves
  // the file marked as unsaved.
  for (const [path, expected] of [
    [APPLY, KEPT],
    ['/api/file/save', APPLIED],
  ] as const) {
    box.faults.mendCalls()
    box.faults.calls[path] = refusal
    const done = applySafety()
    await answer(ASKED, 'apply')
    await answer(REVIEW, 'confirm')
    await done
    expect([outcome(), state.data.installationDataIsChange]).toEqual([expected, path !== APPLY])
    leave()
  }
})

test.each([
  ['without a reply may have been made', { drop: true }, false],
  ['that is refused takes away no mark of another edit', refusal, true],
])('an apply %s: the file counts as unsaved from the start', async (_, fault, isEdited) => {
  // Holds the request at the box, so that the marks can be read while the apply is under way.
  const goOn = box.faults.hold(APPLY)
  box.faults.calls[APPLY] = fault
  const done = applySafety()
  await answer(ASKED, 'apply')
  await answer(REVIEW, 'confirm')
  await expect.poll(() => state.data.installationDataIsChange).toBe(true) // the page may be loaded anew before it hears
  // An edit made meanwhile sets the same mark, and the refusal must not clear it.
  if (isEdited) dispatch('data/installationDataIsChange', true)
  goOn()
  expect([await done, outcome(), state.data.installationDataIsChange]).toEqual([false, KEPT, true])
})

test('edits that nobody has reviewed do not come into force by way of the file', async () => {
  await fileActions(createHost())('save')
  expect(outcome()).toEqual(KEPT)
  // Loading is what would bring the content of the file into force, so the file just saved must
  // not carry the unreviewed edits.
  box.installation.load(box.installation.file)
  expect(outcome().isInForce).toBe(false)
})

test('the mark follows the comparison, unless that fails; equal settings need no question', async () => {
  dispatch('data/installationSafetyIsChange', false)
  await markUnappliedSafety()
  expect(outcome()).toEqual(KEPT)

  // Stored and applied settings are now equal, but the comparison is refused, so the mark stays as
  // it was.
  box.installation.apply()
  box.faults.calls['/api/installation/safety/check-crc'] = refusal
  await markUnappliedSafety()
  expect(state.data.installationSafetyIsChange).toBe(true)

  box.faults.mendCalls()
  // With equal settings the flow ends without a dialog and clears the mark, even though an apply
  // would be refused.
  box.faults.calls[APPLY] = refusal
  expect([await mayLeaveSafety(), outcome()]).toEqual([true, APPLIED])
})

test.each([
  ['no password', false, true],
  ['an arm that stays on', true, false],
  ['both', true, true],
])('New resets the safety settings only after password and power-off: %s', async (_, ...steps) => {
  // Starts with nothing pending, so New does not first ask about modified settings.
  box.installation.apply()
  dispatch('data/installationSafetyIsChange', false)
  dispatch('data/robotStatusNow', 'Running')
  unlockSafety.mockResolvedValue(steps[0])
  powerOffAndWait.mockResolvedValue(steps[1])
  const isReset = steps[0] && steps[1]

  const done = fileActions(createHost())('create')
  await answer('Keep current safety data', 'reset')
  await answer('will be powered off', 'go')
  if (isReset) await answer('"source":"edited"', 'ok')
  await done
  expect([outcome().isInForce, state.data.installationDataIsChange]).toEqual([!isReset, isReset])
  // The power is cut only once the password is given: Number(false) expects no call, Number(true)
  // one.
  expect(powerOffAndWait).toHaveBeenCalledTimes(Number(steps[0]))
})

test('New keeps the safety settings in force, not edits that nobody has reviewed', async () => {
  const done = fileActions(createHost())('create')
  await answer('has been modified', 'discard')
  await answer('Keep current safety data', 'keep')
  await done
  // What is in force was never the edit, so keeping it leaves the new installation without the
  // edit.
  expect(outcome()).toEqual(DROPPED)
})
