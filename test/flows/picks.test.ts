/*
 * Acts as the operator in the file dialogs, and checks what the pick and save functions give back
 * and what ends up in the box's files. Each function is called without awaiting it, as its result
 * comes only after the helpers have answered the dialog. Every test has its own box with a /cells
 * folder.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { saveTextFileAs } from '@/files/expert'
import {
  openScript,
  pickDriver,
  pickFile,
  pickFolder,
  pickPath,
  saveByBox,
  saveScriptAs,
} from '@/files/pick'
import { dispatch } from '@/store'
import { answer, cancelFiles, chooseFile, leave, read } from '@test/helpers/operator'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box

beforeEach(async () => {
  box = await startBox({ address })
  dispatch('ipConnect/backendIP', address)
  box.files.makeFolder('/cells')
})
afterEach(() => {
  leave()
  box.stop()
})
const file = { name: 'grip', path: '/cells/' }

test('a script is saved where the operator says, and read from there', async () => {
  const saved = saveScriptAs('sleep(1)', 'grip')
  await chooseFile(file)
  expect(await saved).toEqual(file)
  expect(String(box.files.read('/cells/grip.lua'))).toBe('sleep(1)')

  const opened = openScript()
  await chooseFile({ ...file, name: 'grip.lua' })
  expect(await opened).toMatchObject({ script: 'sleep(1)' })
})

test('what is only picked comes back as its user keeps it', async () => {
  // The same choice comes back in three forms: name and path apart, one path with the script's
  // ending, or the folder alone.
  const picks = [
    [pickFile('program'), file],
    [pickPath('script'), '/cells/grip.lua'],
    [pickFolder(), '/cells/'],
  ]
  // All three dialogs are open by now, so they are answered from the last opened back to the
  // first.
  for (const [picked, wanted] of picks.toReversed()) {
    await chooseFile(file)
    expect(await picked).toEqual(wanted)
  }
  const none = pickDriver()
  await cancelFiles()
  expect(await none).toBeUndefined()
})

test("an expert's file keeps the name that was typed, and replaces none unasked", async () => {
  // With two dots in the name, an ending that was cut off or added would show in the path read
  // below.
  const file = { name: 'arm.v2.txt', path: '/cells/' }
  const saved = saveTextFileAs('speed=1')
  await chooseFile(file)
  await saved

  // Not awaited, since the question about replacing is answered with cancel. The first speed must
  // still be in the file.
  void saveTextFileAs('speed=2')
  await Promise.all([chooseFile(file), answer('cancel')])
  expect(String(box.files.read('/cells/arm.v2.txt'))).toBe('speed=1')
})

test('what the box cannot save it gives a reason for', async () => {
  // The failure is a result and not an exception, and its message has to reach the progress
  // dialog.
  void saveByBox('program', 'grip', async () => ({ success: false, message: 'The node is gone' }))
  await chooseFile(file)
  expect(await read('progress')).toMatchObject({ hasFailed: true, reason: 'The node is gone' })
})
