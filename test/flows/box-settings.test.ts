/*
 * Drives one running box through its HTTP API and checks the answers together with the state the
 * box itself holds, such as its clock, arm speed, plug-ins and settings file. Requests go through
 * `call`, which gives the whole reply, or through `data`, which unwraps the payload. The tests
 * share that box, so a setting made in one is still in force in those after it.
 */
import { readFileSync } from 'node:fs'
import { afterAll, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox } from '../../box/box'

const options = { robotType: 'VRW5', restartTime: 200 }
const box = await startBox({ address: await freeAddress(), ...options })
afterAll(box.stop)
const { call } = clientOf(box)
const data = async (...request: Parameters<typeof call>) => (await call(...request)).data
const PREFERENCES = '/api/settings/preferences'

test('a time is set in its zone, summer time included, and a wrong one changes nothing', async () => {
  const clock = {
    autoGetTime: false,
    dateFormat: 'yy-MM-dd',
    timeFormat: '12',
    timeZone: 'Europe/Berlin',
  }
  const set = (changed: object) =>
    call('PATCH', `${PREFERENCES}/dateTime`, { ...clock, date: '', time: '', ...changed })
  const read = () => data('GET', `${PREFERENCES}/dateTime`)

  // At 01:30 Berlin is still one hour ahead of UTC, so the box must report 00:30 UTC. An hour
  // later the offset would be two hours.
  await set({ date: '2030-03-31', time: '01:30:00' }) // half an hour before the change
  expect((await read()).dateTime).toMatch(/^2030-03-31T00:30/)
  for (const wrong of [{ timeZone: 'Moon/Base' }, { time: 'noon', timeZone: 'UTC' }])
    expect(await set(wrong)).toMatchObject({ code: 400 })
  expect((await read()).localTimeZone).toBe('Europe/Berlin')

  // The empty date and time leave the moment alone and change the zone alone: 00:30 UTC is 20:30
  // of the day before in New York, at UTC-4. The pattern leaves the seconds open because the clock
  // runs on.
  await set({ timeZone: 'America/New_York' })
  expect(await read()).toMatchObject({
    date: '2030-03-30',
    time: expect.stringMatching(/^08:30:..PM$/),
  })
  await set({ autoGetTime: true })
  expect(box.clock.offset).toBe(0)
})

test('default speeds act at a change of mode and at the start, plug-ins at the start', async () => {
  await call('POST', `${PREFERENCES}/set-default-speed`, { type: 'Manual', speed: 20 })
  await call('POST', `${PREFERENCES}/set-default-speed`, { type: 'Automatic', speed: 70 })
  await call('POST', '/api/plugin/start-plugin', { name: 'barcode', enable: true })
  // The stored 70 becomes the fraction 0.7 at once, while the plug-in enabled above is not running
  // before the restart.
  box.operating.change('Automatic')
  expect(box.arm.motion.speedFraction).toBe(0.7)
  expect(await data('GET', `${PREFERENCES}/plugin`)).toEqual([])

  // After the restart the speed is 0.2, the one stored for Manual, although the mode was Automatic
  // just before.
  await box.restart()
  expect(box.arm.motion.speedFraction).toBe(0.2)
  expect(box.runningPlugins).toEqual(['barcode'])
})

test('a take-over needs a method that is allowed, and the right password', async () => {
  const save = (type: string, newPwd: string) =>
    call('PATCH', '/api/settings/password/save', { type, newPwd, oldPwd: '' })
  expect(await save('Other', 'secret')).toMatchObject({ code: 400 })
  // An unknown type is refused by the reply's own code, an empty password by the string '400'
  // inside its data.
  expect((await save('SettingPwd_AdminPwd', '')).data.code).toBe('400')
  await save('SettingPwd_AdminPwd', 'secret')

  const device = { deviceName: 'Other', appIp: '127.0.0.9', uuid: 'a' }
  const { requestTakeOver, forceTakeOver } = box.switches
  const allowed = []
  // The two digits stand for request and force: '10' means that a request succeeds and a forced
  // take-over does not.
  for (const accessControl of [1, 2, 3, 4]) {
    await call('POST', `${PREFERENCES}/access-control`, { accessControl })
    allowed.push([requestTakeOver(device), forceTakeOver(device, 'secret')].map(Number).join(''))
  }
  expect(allowed).toEqual(['00', '10', '01', '11'])
  // The last mode set, 4, allows both ways, so the wrong password alone decides here.
  expect(forceTakeOver(device, 'guess')).toBe(false)
})

test("an account's password keeps to role and policy, and is told to nobody", async () => {
  const kim = { userId: 'kim', userName: 'Kim Lee', roleId: 2, status: 1 }
  const add = async (passwd: string) =>
    (await call('POST', '/api/authority/add-user', { ...kim, passwd })).code
  await call('POST', '/api/authority/customization', { passwordCheck: true })
  // The calls must run in turn: the third creates the account, and the fourth, with an equally
  // good password, meets a userId that is taken.
  expect([
    await add('abc'),
    await add('i-am-LEE'),
    await add('tulip-7'),
    await add('tulip-8'),
  ]).toEqual([400, 400, 200, 400])

  const listed = (await data('GET', '/api/authority/user-list')).at(-1)
  expect(Object.keys(listed)).not.toContain('passwords')
  const modify = async (inputPasswd?: string) =>
    (await call('POST', '/api/authority/modify-user', { ...listed, roleId: 2, inputPasswd })).code
  // Without a password the account is modified and keeps its old one. Going back to 'tulip-7'
  // after 'rose-9' is refused.
  expect([await modify(), await modify('rose-9'), await modify('tulip-7')]).toEqual([200, 200, 400])
  expect(await call('POST', '/api/authority/delete-role', { ids: [2] })).toMatchObject({
    code: 400,
  })
  expect(readFileSync(`${box.folder}/settings.json`, 'utf8')).not.toMatch(/tulip|rose-9/)
})
