/*
 * Checks the questions and refusals that stand before a risky step: loading other safety settings,
 * replacing an installation, opening a file made for another machine, and editing while a program
 * runs. Each test sets the robot's state in the store, begins the step, answers as an operator and
 * looks at the result. Powering off and stopping the program are mocked, so their outcome can be
 * chosen and their calls counted.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { loadForms } from '@/link/api/shapes'
import { kinds } from '@/files/kinds'
import { suitsMachine } from '@/files/source'
import { beginConnection } from '@/link/connection/connection'
import { installation, writeInstallation } from '@/program/installation'
import { mayChangeSafety } from '@/program/safety-change'
import { mayEditWhileRunning } from '@/program/may-edit'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { answer, isAsked, leave } from '@test/helpers/operator'
import { freeAddress } from '@test/helpers/address'

await loadForms() // a page has them before it shows a program

/**
 * vi.mock is moved above the imports, so the functions its factories use have to be hoisted too.
 */
const powerOffAndWait = vi.hoisted(() => vi.fn())
const stopProgram = vi.hoisted(() => vi.fn())
vi.mock('@/link/power/power', () => ({ powerOffAndWait }))
vi.mock('@/link/motion/stop-program', () => ({ stopProgram }))

const address = await freeAddress()
let box: Box

beforeEach(async () => {
  box = await startBox({ address })
  dispatch('ipConnect/backendIP', address)
  // Resetting also removes the results given to the mocks, so stopProgram gets its usual answer
  // again afterwards.
  vi.resetAllMocks()
  stopProgram.mockResolvedValue(true)
})
afterEach(() => {
  leave()
  box.stop()
})

test('a powered arm keeps its safety settings unless they are equal for certain', async () => {
  const file = { name: 'default.ins', path: '/' }
  // A refusal with code 200 serves as a normal answer whose data the test chooses.
  const compare = (data: unknown) =>
    (box.faults.calls['/api/installation/safety/check-crc'] = {
      refuse: { code: 200, message: '', data },
    })
  dispatch('data/robotStatusNow', 'Running')
  // Just these three forms count as equal. Anything else, even 2 or no data, leads to the
  // question.
  for (const equal of [true, 1, 'true']) {
    compare(equal)
    expect(await mayChangeSafety(file)).toBe(true)
  }
  for (const other of [false, 0, null, undefined, 2]) {
    compare(other)
    const isReady = mayChangeSafety(file)
    await answer('cancel')
    expect(await isReady, String(other)).toBe(false)
  }
  expect(powerOffAndWait).not.toHaveBeenCalled()

  // The comparison still answers 2 from the loop, so opening asks. Going on then fails at the
  // power-off, and the installation must not be loaded.
  powerOffAndWait.mockResolvedValueOnce(false)
  const isLoaded = installation.open(file)
  await answer('go')
  expect(await answer('ok')).toBe('PowerOff failure!')
  expect(await isLoaded).toBe(false)

  // With the arm powered off nothing is asked, although the comparison still doesn't say equal.
  dispatch('data/robotStatusNow', 'PowerOff')
  expect(await mayChangeSafety(file)).toBe(true)
  expect(isAsked()).toBe(false)
})

test('an installation is open, and no longer changed, once the box has loaded it', async () => {
  dispatch('data/robotStatusNow', 'PowerOff')
  dispatch('data/cacheinstallationName', 'before')
  dispatch('data/installationDataIsChange', true)
  // A failed load leaves the changed mark of the installation that is still open.
  expect(await installation.open({ name: 'missing.ins', path: '/' })).toBe(false)
  expect(installation.isUnsaved).toBe(true)
  // A leftover that opening the next installation must clear; it is polled for below because it
  // may change a little later.
  dispatch('data/ioOperationalMode', { value: true, ioNum: 3 }) // of the one before
  expect(await installation.open({ name: 'default.ins', path: '/' })).toBe(true)
  expect(installation.isUnsaved).toBe(false)
  expect(installation.file.name).toBe('default')
  await expect.poll(() => state.data.ioOperationalMode).toEqual({ value: false, ioNum: 0 })
})

test('a save takes the unsaved mark only from what came before it', async () => {
  dispatch('data/cacheinstallationName', 'default')
  dispatch('data/installationDataIsChange', true)
  const written = writeInstallation()
  // The write has begun but not ended, so this change isn't in it and the mark has to stay.
  dispatch('data/installationDataIsChange', true) // another device has added a feature
  await written
  expect(installation.isUnsaved).toBe(true)
  // Two saves that overlap must not take each other for a new change: after both, the mark is
  // gone.
  const saves = [writeInstallation(), writeInstallation()]
  await Promise.all(saves)
  expect(installation.isUnsaved).toBe(false)

  dispatch('data/installationDataIsChange', true)
  const late = writeInstallation()
  dispatch('data/installationDataIsChange', true)
  // The mark was set and cleared while the write was under way, and the late end of that write
  // must not bring it back.
  dispatch('data/installationDataIsChange', false) // another one was opened
  await late
  expect(installation.isUnsaved).toBe(false)
})

test('no installation takes the place of that of a running program unasked', async () => {
  dispatch('data/robotStatusNow', 'PowerOff')
  dispatch('data/runStatusNow', 'Running')
  dispatch('data/runProgramEditType', 'ask')
  // The spy lets the call through, so an empty list of calls shows that the box was never asked to
  // load.
  const asked = vi.spyOn(box.installation, 'load')
  const isOpen = installation.open({ name: 'default.ins', path: '/' })
  await answer('cancel')
  expect([await isOpen, asked.mock.calls]).toEqual([false, []])
  dispatch('data/runStatusNow', 'Stopped')
})

test.each([
  // version, made for the arm with index, answer
  ['1.18.0', 2, undefined],
  ['1.19.0', 0, undefined],
  ['1.19.0', 2, 'cell.pro was created by Robot Left. Opening with Robot Right may'],
  ['1.20.0', 0, "This program doesn't match the loaded SkillPlugin."],
])('a file for another machine, box %s, arm %i', async (version, maker, question) => {
  const arms = [
    { index: 0, aliasName: 'Right' },
    { index: 2, aliasName: 'Left' },
  ]
  dispatch('ipConnect/robotInfoList', arms as never)
  dispatch('ipConnect/backendInterfaceVersion', version)
  dispatch('data/customizationSystemMode', 'skill')
  const data = { currentRobotIndex: 0, fileRecordRobotIndex: maker, isWelderPlugin: false }
  box.faults.calls['/api/file/file-attribute'] = { refuse: { code: 200, message: '', data } }

  const suits = suitsMachine({ name: 'cell.pro', path: '/' }, kinds.program)
  if (question) expect(await answer('cancel')).toContain(question)
  expect(await suits).toBe(!question)
})

test('a file that is still being checked is not opened in the next box', async () => {
  dispatch('ipConnect/backendInterfaceVersion', '1.20.0')
  // Holds back the answer until release is called, so the new connection surely begins while the
  // check is waiting.
  const release = box.faults.hold('/api/file/file-attribute')
  const suits = suitsMachine({ name: 'cell.pro', path: '/' }, kinds.program)
  beginConnection({ ip: address } as ControllerInfo, 0)
  await expect(suits).rejects.toThrow('has ended')
  release()
})

test.each([
  // state, automatic, policy, edits of the program, edits of the installation, stopped
  ['Stopped', false, 'disable', true, true, 0],
  ['Stopped', true, 'ask', true, false, 0],
  ['Running', true, 'stop', false, false, 0],
  ['Paused', false, 'disable', false, false, 0],
  ['Paused', false, 'stop', true, true, 2],
  ['Running', false, '', true, true, 0],
] as const)(
  'editing while %s, automatic %s, policy "%s"',
  async (run, isAuto, policy, mayEdit, maySetUp, stops) => {
    dispatch('data/runStatusNow', run)
    dispatch('data/isAuto', isAuto)
    dispatch('data/runProgramEditType', policy)
    expect(await mayEditWhileRunning()).toBe(mayEdit)
    expect(await mayEditWhileRunning('installation')).toBe(maySetUp)
    expect(stopProgram).toHaveBeenCalledTimes(stops)
  },
)

test('edits that wait for the same answer ask once, and are off if the program goes on', async () => {
  dispatch('data/runStatusNow', 'Running')
  dispatch('data/isAuto', false)
  dispatch('data/runProgramEditType', 'ask')
  // Both calls are made before any answer, so they share one question and one stop.
  const both = Promise.all([mayEditWhileRunning(), mayEditWhileRunning()])
  await answer('stop')
  expect(isAsked()).toBe(false)
  expect(await both).toEqual([true, true])
  expect(stopProgram).toHaveBeenCalledOnce()

  // The earlier answer isn't remembered: the store still says 'Running', so a new edit asks again.
  const next = mayEditWhileRunning()
  await answer('cancel')
  expect(await next).toBe(false)

  // The operator agrees to stop, but the stop fails, and then the edit isn't allowed either.
  stopProgram.mockResolvedValue(false)
  const last = mayEditWhileRunning()
  await answer('stop')
  expect(await last).toBe(false)
})
