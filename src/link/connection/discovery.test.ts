/*
 * Runs the search for control boxes against a fake network, with fake timers in place of real
 * waiting. Each test fills `boxes`, starts a scan or asks one address, moves the clock on and
 * reads what landed in the store. The scan and the refresh loop live in module state, so the hooks
 * open the list before each test and close it afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dispatch, state } from '@/store'
import { loadForms } from '../api/shapes'
import {
  getNewInfoList,
  getTargetIpInfo,
  notLegacyZolmVersion,
  updateInfoInterval,
} from './discovery'

vi.stubGlobal('location', { hostname: '10.0.7.66' })
const left = new Map<string, string>()
vi.stubGlobal('sessionStorage', { getItem: (key: string) => left.get(key) ?? null })

/** The control boxes of the network, and what they tell. A silent one answers only the greeting. */
let boxes: Record<string, object | 'silent'>
let greeted: string[]
// The greeting is counted before the box is looked up, so `greeted` also holds addresses where
// nobody answers.
vi.stubGlobal('fetch', async (url: string) => {
  const { hostname, pathname } = new URL(url)
  if (pathname === '/api/health') greeted.push(hostname)
  const box = boxes[hostname]
  if (!box || (box === 'silent' && pathname !== '/api/health')) throw new TypeError('no answer')
  return Response.json({ code: 200, data: box })
})

beforeEach(() => {
  vi.useFakeTimers()
  greeted = []
  left.clear()
  dispatch('ipConnect/connectSwitch', 'list')
  dispatch('ipConnect/controlBoxListDialogShow', true)
})
// Closing the list sets off the watcher that ends scan and refresh; a loop left running could
// publish into the next test.
afterEach(() => {
  dispatch('ipConnect/controlBoxListDialogShow', false)
  vi.useRealTimers()
})

/**
 * The async variant lets pending promises settle between timers, which the awaits in the loops
 * need.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const listed = () => state.ipConnect.controlBoxInfoList.map(({ ip }) => ip)

test('the subnet is asked; boxes are listed by address, those of the other kind last', async () => {
  boxes = {
    '10.0.7.20': {},
    '10.0.7.3': {},
    '10.0.7.1': { primaryHmiType: 'korvane' },
    '10.0.7.9': {},
  }
  left.set('rebotNeedIgnoreIp', '10.0.7.9') // it was left a moment ago
  getNewInfoList()
  expect(state.ipConnect.ctrlListRefreshBtnLoading).toBe(true)
  await seconds(2)
  expect(greeted).toHaveLength(256)
  // Addresses compare as numbers: as text, 20 would come before 3.
  expect(listed()).toEqual(['10.0.7.3', '10.0.7.20', '10.0.7.1'])

  // Only the scan's own listing skips the box just left, so the first refresh brings it in.
  updateInfoInterval()
  await seconds(2)
  expect(listed()).toEqual(['10.0.7.3', '10.0.7.9', '10.0.7.20', '10.0.7.1'])
  // That makes 15 seconds, past the 14 for which a scan keeps the button loading.
  await seconds(11)
  expect(state.ipConnect.ctrlListRefreshBtnLoading).toBe(false)
})

test('a row outlives three misses while the list is young, and none later', async () => {
  boxes = { '10.0.7.3': {}, '10.0.7.4': 'silent' }
  getNewInfoList()
  updateInfoInterval()
  await seconds(3)
  expect(listed()).toEqual(['10.0.7.3'])

  boxes = { '10.0.7.4': {} }
  // Passes at 4, 6 and 8 seconds are the three misses; the one at 10 drops the row.
  await seconds(6)
  expect(listed()).toEqual(['10.0.7.3', '10.0.7.4'])
  await seconds(2)
  expect(listed()).toEqual(['10.0.7.4'])

  // Past 300 seconds a pass comes every 10 and forgives no miss.
  await seconds(300)
  boxes = {}
  await seconds(10)
  expect(listed()).toEqual([])
})

test('the search goes on until a box is found or nobody looks any more', async () => {
  boxes = {}
  getNewInfoList()
  // Nobody answered by second 14, so a second round of 256 greetings went out.
  await seconds(15)
  expect(greeted).toHaveLength(512)
  expect(state.ipConnect.ctrlListRefreshBtnLoading).toBe(true)

  dispatch('ipConnect/controlBoxListDialogShow', false)
  await seconds(60)
  expect(greeted).toHaveLength(512)
  expect(state.ipConnect.ctrlListRefreshBtnLoading).toBe(false)
})

test('a page that knows no address of the network lets the operator type one', () => {
  vi.stubGlobal('location', { hostname: 'pendant.local' })
  getNewInfoList()
  expect([state.ipConnect.connectSwitch, state.ipConnect.ctrlListRefreshBtnLoading]).toEqual([
    'input',
    false,
  ])
})

test('one address gives its control box, or says that there is none', async () => {
  boxes = { '10.0.7.3': { name: 'Line 1' } }
  expect(await getTargetIpInfo('10.0.7.3')).toMatchObject({ ip: '10.0.7.3', name: 'Line 1' })
  await expect(getTargetIpInfo('10.0.7.4')).rejects.toThrow('to this IP address:10.0.7.4')
})

test.each([
  [{ zolm: '0.27.0' }, true],
  [{ zolm: '0.26.1' }, false],
  [{}, false],
])('a box may be connected by its controller software %o: %s', async (versions, isNew) => {
  await loadForms()
  boxes = { '10.0.7.3': versions }
  expect(await notLegacyZolmVersion('10.0.7.3')).toBe(isNew)
})
