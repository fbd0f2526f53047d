/*
 * Drives a running box through its HTTP services and checks what the disk, the firmware and the
 * files look like afterwards. One box serves all tests, which run in order and leave their
 * versions, files and settings to the next. Restarts and job troubles are real events of that box,
 * so each test must leave it running and without a project in the way.
 */
import { existsSync, readdirSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { zipSync } from 'fflate'
import { afterAll, afterEach, expect, test } from 'vitest'
import type { JobProgress } from '@/shared/wire/update'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../box'
import { md5, packageFile } from './description'

/**
 * At this pace a job takes a step every 5 ms (4000 ms × 5% / 40), so it ends after about 100 ms
 * instead of 4 s.
 */
const box = await startBox({ address: await freeAddress(), pace: 40, restartTime: 10 })
const { call } = clientOf(box)
afterAll(box.stop)
afterEach(() => box.switches.setJobTrouble())

const get = async (service: string) => (await call('GET', `/api/${service}`)).data
const post = (service: string, body?: object) => call('POST', `/api/${service}`, body)

function upload(name: string, content: string, whole?: string) {
  const form = new FormData()
  form.set('file', new Blob([content]), name)
  if (whole) form.set('name', whole)
  return post('update/uploadSoftware', form)
}

/**
 * Polls until the job fails or reaches 100. An unknown job has status 0 and ends the loop at once;
 * one that stands still would keep it going for ever.
 */
async function endOf(service: string, name: string) {
  let last: JobProgress
  do last = (await post(service, { name })).data
  while (last.status === 1 && last.number < 100)
  return last
}

async function install(name: string) {
  await post('update/install', { name })
  return endOf('update/installProgress', name)
}

test('a package that was only downloaded is not told as installed', async () => {
  const name = 'controller-1.1.0+b52.run'
  await post('update/download', { name })
  expect(await endOf('update/downloadProgress', name)).toMatchObject({ number: 100 })
  // The last job has this name but was a download, so asked for as an installation it counts as
  // none.
  expect(await endOf('update/installProgress', name)).toMatchObject({ status: 0, endTag: false })
})

test('the running version goes only after another one has taken its place', async () => {
  await upload('controller-2.0.0+b1.run', 'any other file')
  await post('update/delete-version')
  // The file has no description, so the job stops at 20%, where the message reads "Verifying 100%"
  // followed by the reason.
  expect(await install('controller-2.0.0+b1.run')).toMatchObject({
    status: 0,
    msg: expect.stringMatching(/^Verifying/),
  })
  expect((await post('update/changeVersion', { version: '2.0.0' })).data).toBe(0)
  // The failed installation took the mark with it, so it has to be set again below.
  expect(box.disk.now.dropsRunning).toBe(false)

  await upload('controller-2.0.0+b1.run', packageFile({ version: '2.0.0', size: 5000 }))
  // Set before the installation, which puts it aside and restores it on success.
  await post('update/delete-version')
  await install('controller-2.0.0+b1.run')
  await post('update/changeVersion', { version: '2.0.0' })
  // One is still running and the other is next, so neither may be cleaned up.
  for (const version of ['1.0.0', '2.0.0']) {
    const refused = await post('disk-cleanup/cleanup-file', { files: [`/versions/${version}`] })
    expect(refused.success, version).toBe(false)
  }
  expect((await get('dashboard/version')).zolm).toBe('1.0.0')

  // The start makes 2.0.0 the running version and only then removes 1.0.0; 0.9.2 was never marked
  // and stays.
  await box.restart()
  expect(await get('update/getVersionList')).toEqual([
    { version: '0.9.2', check: 0 },
    { version: '2.0.0', check: 1 },
  ])
})

test('firmware skips what is absent or not older, unless forced, and a restart in the middle is told', async () => {
  const update = async (name: string, fileList: string[]) => {
    await post('firmware/update-firmware', { name, fileList })
    await endOf('firmware/firmware-process', name)
    return (await box.sdk.getRobotState().getJointFirmwareVersions()).slice(0, 3)
  }
  const name = 'firmware_update-1.3.0.firm'
  // Two joints rise from 1002000 to 1003000. The third wasn't asked for, and the absent sensor is
  // passed over without an error.
  expect(await update(name, ['Joint1', 'Joint2', 'Force_sensor'])).toEqual([
    1003000, 1003000, 1002000,
  ])
  await upload('old-1.1.0.firm', packageFile({ version: '1.1.0', size: 1 }))
  // 1.1.0 is older than what both joints have: the first is skipped, while the "!" forces the
  // second down to 1001000.
  expect(await update('old-1.1.0.firm', ['Joint1', 'Joint2!'])).toEqual([1003000, 1001000, 1002000])

  box.program.state = 'Running'
  expect((await post('firmware/update-firmware', { name, fileList: [] })).success).toBe(false)
  box.program.state = 'Stopped'

  // The job never ends, so the flag is still up when the box restarts. Before the restart the
  // status is true, as this boot didn't begin with an interruption.
  box.switches.setJobTrouble('standsStill')
  await post('firmware/update-firmware', { name, fileList: ['Tool'] })
  expect(await get('firmware/firmware-process-status')).toBe(true)
  await box.restart()
  expect(await get('firmware/firmware-process-status')).toBe(false)
})

test('the box judges names and digests itself', async () => {
  // In turn: an unknown ending, one in capitals, a script that isn't named like a patch, and a
  // project that can't be read.
  for (const name of ['a.txt', 'a.PRO', 'evil.sh', 'broken.pro']) {
    expect((await upload(name, 'x')).success, name).toBe(false)
  }
  const digest = md5('onetwo')
  // The part must be named by a digest, and the name of the whole must be a plain one.
  expect((await upload('nothing-0', 'one', 'big.lua')).success).toBe(false)
  expect((await upload(`${digest}-0`, 'one', '../big.lua')).success).toBe(false)

  await upload(`${digest}-1`, 'damaged', 'big.lua')
  await upload(`${digest}-0`, 'one', 'big.lua')
  // Both parts are there, but together they don't give the digest.
  expect((await post('update/merge-file', { name: 'big.lua', md5: digest })).success).toBe(false)
  await upload(`${digest}-1`, 'two', 'big.lua')
  // Only the part sent since is listed: the refused merge threw the earlier ones away.
  expect((await post('update/file-exists', { md5: digest })).data.chunkIds).toEqual(['1'])
  await upload(`${digest}-0`, 'one', 'big.lua')
  await post('update/merge-file', { name: 'big.lua', md5: digest })
  // Part 1 came before part 0, so the parts are joined by number and not by arrival.
  expect(String(box.files.read('/big.lua'))).toBe('onetwo')
})

test('no patch or archive writes outside the files of the box', async () => {
  const outside = path.join(box.folder, 'escaped.lua')
  await upload('vuro_magic_evil.sh', `touch ${outside}`)
  await install('vuro_magic_evil.sh')
  // The patch counts as installed by its line in the log; the check for the outside file at the
  // end shows that its command never ran.
  expect(await get('update/patch-update-logs')).toContain('vuro_magic_evil.sh')

  await upload('evil.lua', '-- old')
  await post('import/mount-disk', { name: 'USB', path: '', device: '/dev/sda1', isMount: true })
  const script = Buffer.from('-- new')
  const entries = { '../escaped.lua': script, '/top.lua': script, 'a/fine.lua': script }
  box.usb.copy('evil.zip', zipSync({ ...entries, 'evil.lua': script }), '/media/usb')
  const archive = { name: 'evil.zip', path: '/media/usb', aimDir: '/' }
  // The array must match in length, so the two entries that point outside aren't listed at all.
  expect((await post('import/extract-program', archive)).data).toMatchObject([
    { filePath: 'a', children: [{ filePath: 'a/fine.lua', hasSameName: false }] },
    { filePath: 'evil.lua', hasSameName: true },
  ])
  const take = (...importFiles: string[]) =>
    post('import/import-program', { ...archive, importFiles, hasCovered: false })
  // Asking for such an entry by name, past the list, is refused as well.
  expect((await take('../escaped.lua')).success).toBe(false)
  await take('a/fine.lua', 'evil.lua')
  // The second is false because `hasCovered` is off: the file that was there keeps its old
  // content.
  expect(['/a/fine.lua', '/evil.lua'].map((file) => box.files.holds(file, script))).toEqual([
    true,
    false,
  ])
  expect(existsSync(outside)).toBe(false)
})

test('what is brought in replaces no open file, and none by one that is damaged', async () => {
  const [open, other] = ['pick-and-place.pro', 'ask-first.pro']
  const content = box.files.read(`/${other}`)
  box.switches.mountDrive('USB')
  box.usb.copy('cell.zip', zipSync({ [open]: content, 'new/first.pro': content }), '/media/usb')
  const archive = { name: 'cell.zip', path: '/media/usb', aimDir: '/', hasCovered: true }
  const before = box.files.read(`/${open}`)

  // The second pass runs after the open file was deleted from the disk: its name stays taken as
  // long as the project is open.
  for (const isThere of [true, false]) {
    expect(await upload(open, String(content))).toMatchObject({
      code: 6010,
      message: expect.stringContaining(`${open} is open`),
    })
    // The harmless file comes first, so the missing "/new" below proves that everything is checked
    // before anything is written.
    const importFiles = ['new/first.pro', open]
    expect((await post('import/import-program', { ...archive, importFiles })).success).toBe(false)
    expect([box.files.exists(`/${open}`), box.files.exists('/new')]).toEqual([isThere, false])
    if (isThere) expect(box.files.holds(`/${open}`, before)).toBe(true)
    if (isThere) box.files.delete(`/${open}`)
  }
  box.openProgram.load(`/${other}`)
  expect((await upload(open, String(content))).success).toBe(true)

  // Saving under another name closes "default.ins", and another project was loaded above. Both
  // names are free now, so only the damage can be the reason for the refusal.
  box.installation.save('/cell.ins')
  for (const name of [open, 'default.ins']) {
    const kept = box.files.read(`/${name}`)
    expect((await upload(name, '{"safety":{"planes":5}}')).message, name).toContain('damaged')
    expect(box.files.holds(`/${name}`, kept), name).toBe(true)
  }
})

test('a reset brings back the examples, and keeps numbers, versions and what is not its own', async () => {
  // A second, untouched box tells which files a new one has.
  const fresh = await startBox({ address: await freeAddress() })
  const examples = fresh.files.filesUnder('/')
  fresh.stop()
  box.files.delete(examples[0])
  box.settings.set({ passwords: { SettingPwd_AdminPwd: 'a:b' }, robotNumber: 'VR070000000009' })
  writeFileSync(path.join(box.folder, 'foreign.txt'), 'mine')
  const { versions } = box.disk.now

  await post('settings/preferences/restore-factory-settings')
  await box.restart()
  // Equality also shows that the files brought in by earlier tests are gone, not only that the
  // deleted example is back.
  expect(box.files.filesUnder('/')).toEqual(examples)
  expect(box.settings.now.passwords).toEqual({})
  expect(box.settings.now).toMatchObject({ robotNumber: 'VR070000000009', disk: { versions } })
  // Lies in the folder of the box but wasn't put there by it, so the reset has to leave it alone.
  expect(readdirSync(box.folder)).toContain('foreign.txt')
})
