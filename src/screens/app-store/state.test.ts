import { expect, test } from 'vitest'
import type { AppStoreRecord, AppStoreVersion } from '@/shared/wire/app-store'
import { ageOf, cardStatus, iconAddress, versionLine } from './describe'
import { offersOf } from './offers'
import { sizeText, sortPackages } from './packages'
import { readMessage } from './shapes'
import { applyMessage, type StoreState } from './state'

const gauge = { id: 7, name: 'gauge', isInstalled: 2, isUpdate: 1, status: 1, runStatus: 1 }
const row = (version: string) => ({ name: 'gauge', version, isInstalled: 0 }) as AppStoreVersion
const start: StoreState = {
  apps: [gauge],
  versionsOf: gauge,
  versions: [row('1.0.0'), row('2.0.0')],
  log: { app: gauge, text: '' },
}

function after(...frames: (object | string)[]) {
  return frames.reduce<StoreState>((state, frame) => {
    const message = readMessage(typeof frame === 'string' ? frame : JSON.stringify(frame))
    return message ? { ...state, ...applyMessage(state, message) } : state
  }, start)
}

test.each([
  [35.7, 0, { percentage: 35, isInstalled: 1, isUpdate: 1 }],
  [undefined, 0, { percentage: 0, isInstalled: 1 }],
  [100, 0, { percentage: 100, isInstalled: 1, isUpdate: null, status: null }],
  [100, 5, { isInstalled: 2 }],
  [50, 5, { isInstalled: 0 }],
])('progress %s with status %s', (progress, status, app) => {
  const { apps, versions } = after({
    type: '0',
    value: { appName: 'gauge', version: '2.0.0', progress, status },
  })
  expect(apps[0]).toMatchObject(app)
  expect(versions.map(({ isInstalled }) => isInstalled)).toEqual([0, app.isInstalled])
})

test.each([
  ['state 0 of 1', 0],
  ['gone', 0],
  ['', 1],
])('the run state "%s"', (status, runStatus) => {
  const statusValues = [{ id: 7, status }, { id: 7, status: 1 }, { id: 'x' }] // only the first can be read
  expect(after({ type: '1', statusValues }).apps[0].runStatus).toBe(runStatus)
})

test("a log line reaches only its own plug-in's log and version dialog", () => {
  const line = (appName: string, id: number, status?: unknown) => ({
    type: '2',
    value: { appName, id, log: 'line', status },
  })
  expect(after(line('other', 9, 1))).toEqual(start)
  expect(after(line('gauge', 8), line('gauge', 8, '2'))).toMatchObject({
    log: { text: 'line\nline' },
    versionsOf: { id: 8 },
    apps: [{ isInstalled: 0 }],
  })
})

test('what is no message changes nothing', () => {
  const value = { appName: 'gauge', progress: 5, status: 0 }
  expect(after('pong', 'null', { type: 0, value }, { type: '7', value }, { type: '0' })).toEqual(
    start,
  )
})

const installed = { isInstalled: 2, isUpdate: 0, status: 1 }
test.each<[AppStoreRecord, string | undefined, string]>([
  [{ ...installed, features: ['jumpto', 'enable'] }, 'open', 'disable uninstall'],
  [{ ...installed, features: ['enable', 'start'], openStatus: 1 }, 'disable', 'stop uninstall'],
  [{ ...installed, features: ['jumpto', 'enable'], status: 0 }, 'enable', 'uninstall'],
  [{ ...installed, features: ['start', 'restart'] }, 'uninstall', 'start restart'],
  [{ ...installed, features: ['jumpto', 'enable'], isUpdate: 1 }, 'update', ''],
  [{ ...installed, isUpdate: null, status: null }, undefined, 'uninstall'],
  [{ isInstalled: 1 }, undefined, ''],
  [{ isInstalled: 0 }, 'install', ''],
])('what is offered for %j', (app, main, menu) => {
  const offers = offersOf(app, true)
  const own = offers.groups.flat().filter((command) => !/Log|Versions/.test(command))
  expect([offers.main, own.join(' ')]).toEqual([main, menu])
})

test('an icon of an installed plug-in comes from the box or not at all', () => {
  expect(['/a.png', '@host/x', '', {}].map((icon) => iconAddress(icon, '10.0.0.1'))).toEqual([
    'http://10.0.0.1:9050/a.png',
    undefined,
    undefined,
    undefined,
  ])
})

test('what cards and drawer say', () => {
  const waiting = { isInstalled: 2, isRestart: 1 }
  expect(cardStatus(waiting)?.text).toContain('after restart')
  expect(cardStatus({ ...waiting, runStatus: 0 })?.text).toContain('Stopped')
  const update = { ...installed, isUpdate: 1, version: '1' }
  expect(versionLine({ ...update, newVersion: '2' }).replaced).toBe('1')
  expect(versionLine({ ...update, newVersion: '1' }).text).toMatch(/Current Version: 1（.*Latest）/)
  const ages = [0.5, 59, 90, 3000].map((minutes) => ageOf(0, minutes * 60_000).replace('app.', ''))
  expect(ages).toEqual(['Now', '59m ago', '1h ago', '2d ago'])
})

test('package files: sizes, and names ordered by version', () => {
  expect([0, 1000, 1536, 2 ** 20].map(sizeText)).toEqual([
    '0 Bytes',
    '1000 Bytes',
    '1.5 KB',
    '1 MB',
  ])
  const files = ['a-1.10.0.app', 'b-1.9.0.app'].map((appName) => ({
    appName,
    fileSize: 1,
    isInstalled: 0,
    path: '',
  }))
  expect(sortPackages(files, 'appName', false)).toEqual(files.toReversed())
})
