/*
 * Starts whole boxes and checks what must hold from one start to the next: subjects that don't
 * collide, installations, start options, and the folder with its lock. Each test gets its boxes
 * from start, which also stops them, and brings about the awkward case itself by adding a subject,
 * spoiling a file or forging a lock. Where a change has to outlast a boot, the test restarts the
 * box before it looks.
 */
import { mkdtempSync, readFileSync, linkSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { expect, onTestFinished, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { until } from '@test/helpers/programs'
import { startBox, type BoxOptions } from './box'
import { factoryInstallation, gatherServices } from './gather'
import type { Subject } from './subject'

async function start(options: Partial<BoxOptions> = {}) {
  const box = await startBox({ address: await freeAddress(), restartTime: 0, ...options })
  // Runs after a failed test too, so no box outlives its test.
  onTestFinished(box.stop)
  return box
}

test('what two subjects give is an error', async () => {
  const box = await start()
  // Each key is the name that the error must quote, and its subject gives something the box's own
  // subjects already give.
  const twice: Record<string, Subject> = {
    'GET /api/health': { routes: () => ({ 'GET /api/health': () => '' }) },
    isSteady: { sdk: () => ({ getRobotState: { isSteady: async () => true } }) },
    getRobotNames: { sdk: () => ({ getRobotNames: async () => [] }) },
    robot_mode: { topics: () => ({ robot_mode: () => 'Idle' }) },
    collide: { switches: () => ({ collide() {} }) },
    tcps: { installation: { tcps: [] } },
    planes: { safety: { planes: [] } },
  }
  for (const [key, second] of Object.entries(twice)) {
    const subjects = [...box.subjects, second]
    // An entry may clash in the installation or in the services, so both are gathered in one call.
    const gather = () => [factoryInstallation(subjects), gatherServices(subjects, box)]
    expect(gather).toThrow(`"${key}" is given twice`)
  }
})

test('a subject hears of each installation, and its timers end with their boot', async () => {
  const box = await start()
  const [tick, installationReplaced] = [vi.fn(), vi.fn()]
  // Added to a running box, so the Lua function is looked for only after the restart.
  box.subjects.push({ lua: () => ({ tick }), on: () => ({ installationReplaced }) })
  box.timers.every(1, tick)
  await until(() => tick.mock.calls.length)

  await box.restart()
  // Forgets the ticks from before the restart. A 1 ms timer that had survived would show up within
  // the 20 ms below.
  tick.mockClear()
  box.installation.create(true)
  box.installation.load('/default.ins')
  await wait(20)
  // Once each for the restart, create and load.
  expect(installationReplaced).toHaveBeenCalledTimes(3)
  expect(tick).not.toHaveBeenCalled()
  expect(box.program.functions).toHaveProperty('tick')
})

test('an older installation is filled in, and a damaged one leaves the open one alone', async () => {
  const { files, installation, factory } = await start()
  const older = { home: [1, 0, 0, 0, 0, 0], startup: { autoLoad: 'true' }, safety: { planes: [] } }
  files.write('/older.ins', JSON.stringify(older))
  installation.load('/older.ins')
  const { startup, safety } = factory.installation
  // Objects are filled in key by key, so startup keeps its other defaults, while a list that is
  // given, even an empty one, stays as it is.
  expect(installation.data).toEqual({
    ...factory.installation,
    home: older.home,
    startup: { ...startup, autoLoad: 'true' },
    safety: { ...safety, planes: [] },
  })

  // A wrong type deep in a list, null in place of an object, and a list in place of the whole.
  for (const content of ['{"tcps":[{"name":5}],"safety":{}}', '{"safety":null}', '[]']) {
    files.write('/bad.ins', content)
    expect(() => installation.load('/bad.ins'), content).toThrow('damaged')
  }
  expect(installation.file).toBe('/older.ins')
})

test('a start without the last installation begins a new one, says why, and spares the damaged file', async () => {
  const box = await start()
  for (const [file, reason] of [
    ['/bad.ins', '{} is damaged'],
    ['/gone.ins', '{} does not exist'],
  ]) {
    // Saved first, so that the box takes this file for its last one, and only then spoiled or
    // deleted behind its back.
    box.installation.save(file)
    if (reason.includes('damaged')) box.files.write(file, '{}')
    else box.files.delete(file)
    await box.restart()
    expect(box.installation.file).toBe('/Untitled.ins')
    expect(box.log.entries).toContainEqual(
      expect.objectContaining({ level: 'WARNING', msg: reason, args: [file] }),
    )
  }
})

test('capabilities and customization are start options and switches', async () => {
  const box = await start({
    capabilities: { handleModelType: 1 },
    customization: { enableAgv: true },
  })
  const { call } = clientOf(box)
  await call('POST', '/simulation/setCapabilities', [{ hasWifiFunction: true }])
  await call('POST', '/simulation/setCustomization', [{ enableWeld: 1 }])
  await box.restart()
  expect(await call('GET', '/api/robot/unique-func')).toMatchObject({
    data: { handleModelType: 1, hasWifiFunction: true, hasSlaveFirmware: true },
  })
  // hideLogo is set by neither the option nor the switch, so the defaults must show through both.
  expect(await call('GET', '/api/settings/system/customization')).toMatchObject({
    data: { enableAgv: true, enableWeld: 1, hideLogo: false },
  })
})

test('a chosen folder keeps the files, each written beside the old one; a reset removes only those', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'chosen-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const own = path.join(folder, 'settings.json')
  writeFileSync(own, 'of its owner')

  const first = await start({ folder })
  first.files.write('/notes.lua', 'old')
  const old = path.join(folder, 'old')
  // A hard link shares its content with the file. Writing in place would change both names, while
  // a rename leaves the link with the old content.
  linkSync(path.join(first.folder, 'files/notes.lua'), old)
  first.files.write('/notes.lua', 'new')
  expect(readFileSync(old, 'utf8')).toBe('old') // it was never opened for writing
  first.stop()

  expect(String((await start({ folder })).files.read('/notes.lua'))).toBe('new')
  // The box started just before stops only at the end of the test, so two boxes of this process
  // share the folder here.
  expect((await start({ folder, isReset: true })).files.exists('/notes.lua')).toBe(false)
  expect(readFileSync(own, 'utf8')).toBe('of its owner')
})

test('a folder that the box of another process holds is left alone, until that process has ended', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'chosen-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const first = await start({ folder })
  first.files.write('/notes.lua', 'kept')
  first.stop()

  const lock = path.join(first.folder, 'lock.json')
  // The parent process surely runs and isn't this one, so the forged lock counts as held. Even a
  // reset has to be refused before it deletes anything.
  writeFileSync(lock, JSON.stringify({ pid: process.ppid, name: 'Box', address: '127.0.0.99' }))
  await expect(start({ folder, isReset: true })).rejects.toThrow('Box already runs on 127.0.0.99')
  expect(first.files.exists('/notes.lua')).toBe(true)

  // Linux gives out no process number this high, so the holder counts as ended.
  writeFileSync(lock, JSON.stringify({ pid: 2 ** 30 }))
  expect((await start({ folder })).files.exists('/notes.lua')).toBe(true)
})
