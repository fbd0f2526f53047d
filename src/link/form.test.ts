/*
 * Checks how answers and messages are brought into the types that the page expects. `inForm` finds
 * a form by its key in one of several tables: method and path for a service, otherwise the name of
 * a robot call or topic, or a message's number. The form, not the look of the value, decides what
 * becomes of it. `lacksRecord` answers another question: whether a record was due and nothing
 * usable came.
 */
import { expect, test } from 'vitest'
import storeForms from 'virtual:forms/appStore'
import forms from 'virtual:forms/backend'
import messageForms from 'virtual:forms/messages'
import robotForms from 'virtual:forms/robot'
import topicForms from 'virtual:forms/topics'
import { inForm, lacksRecord } from './form'

const installed = 'GET /api/installation/general'

// Each row has a title, the service, what was told and what is wanted. The same field can go
// different ways: an `id` becomes a number for conveyor tracks, a text for cameras, and stays as
// it came for obstacle markers.
test.each([
  [
    'digits become numbers',
    `${installed}/conveyor-track/conveyor-track-list`,
    [{ id: '2' }],
    [{ id: 2 }],
  ],
  ['numbers become texts', `${installed}/camera/user-list`, [{ id: 7 }], [{ id: '7' }]],
  [
    '1 means yes',
    `${installed}/toolIo/rs485-sensor-setting`,
    { isActivate: 1 },
    { isActivate: true },
  ],
  ['one entry is a list', `${installed}/variables/all`, { name: 'a' }, [{ name: 'a' }]],
  ['nothing is an empty list', `${installed}/variables/all`, null, []],
  [
    'nothing is an empty list, also inside',
    `${installed}/external-axis/query-all`,
    [{ name: 'a', children: null }],
    [{ children: [] }],
  ],
  [
    'an entry that says nothing is none',
    `${installed}/variables/all`,
    [{}, null, { name: 'a' }],
    [{ name: 'a' }],
  ],
  [
    'a flag goes back whole, and "false" is no yes',
    `${installed}/tcp/all`,
    [{ offset: ['0'], isDefault: 'false' }, { id: 'b' }],
    [
      { offset: [0], isDefault: false },
      { id: 'b', isDefault: false },
    ],
  ],
  [
    'what a thing is known by goes back as it came',
    'GET /api/installation/safety/obstacle-marker/all',
    [{ id: 5 }, { id: '7' }],
    [{ id: 5 }, { id: '7' }],
  ],
  [
    'so does that of a station',
    'POST /api/map/stations',
    [{ id: 5, mapId: 7 }],
    [{ id: 5, mapId: 7 }],
  ],
  [
    'the text "True" is no flag where any text may stand',
    `${installed}/variables/all`,
    [{ name: 'a', value: 'True' }],
    [{ value: 'True' }],
  ],
  [
    'a version keeps its digits',
    'GET /api/program-v2/get-program-base-info',
    { version: '1.10' },
    { version: '1.10' },
  ],
  [
    'a record of several kinds is read as the one that it is',
    'GET /api/installation/feildbus/modbus/all',
    { name: 'a', port: '502', ip: null, unit_mode: 'TCP' },
    [{ port: 502, ip: '', sequential_mode: false }],
  ],
  [
    'a number or nothing, and a number or a text',
    `${installed}/conveyor-track/conveyor-track-list`,
    [{ encoderType: '0', detectionType: null, encoderIo: '3' }],
    [{ encoderType: 0, detectionType: '', encoderIo: '3' }],
  ],
  ['a text or a flag', `${installed}/startup`, { autoLoad: 'false' }, { autoLoad: false }],
  [
    'a page of a list may come as a record, or as the bare list',
    'POST /api/program/assignment/search-by-keyword',
    { list: { name: 'a', type: '1', sync: 'false' } },
    { list: [{ name: 'a', type: 1, sync: false }] },
  ],
  [
    'a page of a list may come as the bare list, or as a record',
    'POST /api/program/assignment/search-by-keyword',
    [{ name: 'a', type: '1' }],
    [{ name: 'a', type: 1 }],
  ],
])('%s', (_, service, told, wanted) => {
  // `toMatchObject` lets a row name just the fields that matter, but lists must be equally long,
  // so an empty entry that slipped through would fail.
  expect(inForm(forms, service, told)).toMatchObject(wanted)
})

// Three nulls, three outcomes: the number becomes undefined, the list becomes empty, and the
// unknown `colour` stays null. For a service without a form, `toBe` asks for the very same object
// back.
test('a number that is not told stays unknown, and what the page does not know stays as it came', () => {
  const told = { mass: null, cog: null, colour: null }
  const payload = { mass: undefined, cog: [], colour: null }
  expect(inForm(forms, `${installed}/payload/now`, told)).toEqual(payload)
  expect(inForm(forms, `${installed}/payload/now`, null)).toBeNull()
  expect(inForm(forms, 'GET /api/unheard-of', told)).toBe(told)
  expect(inForm(forms, 'POST /api/robot/reply-occupied-request', 'OK')).toBeUndefined() // nobody reads it
})

// `toStrictEqual` allows no further key, not even one that is undefined, so the level has to be
// absent.
test('a collision level that is not told is not "0", which turns the detection off', () => {
  const all = 'GET /api/installation/safety/collision/all'
  expect(inForm(forms, all, { collision_mode: '1' })).toStrictEqual({ collision_mode: '1' })
})

// An empty record counts as nothing, just like null, but one that says false is an answer. For the
// variables null is fine, as it is read as an empty list.
test.each([
  ['safety/three-position', null, true],
  ['safety/three-position', {}, true],
  ['safety/three-position', { threeGearSwitch: false }, false],
  ['general/camera/get-camera-external-param', null, false], // each of its fields may be missing
  ['general/payload/now', null, false], // it says so
  ['general/variables/all', null, false],
])('where a record of %s is due, %j is nothing: %s', (service, told, isNothing) => {
  expect(lacksRecord(forms, `GET /api/installation/${service}`, told)).toBe(isNothing)
})

// A default in destructuring replaces undefined but not null, so a null that was passed on would
// suppress it.
test('what may be missing is left out, so that a default of its reader stands', () => {
  const port = { interface: 'eth0', preferredDnsServer: null }
  expect(inForm(forms, 'GET /api/network/getNetwork', [port])).toStrictEqual([
    { interface: 'eth0' },
  ])
})

// Here null has to survive, as a field that is absent means no change. The clone keeps `told`
// intact for the comparison, even if `inForm` works in place.
test('a change of a node tells what becomes nothing from what stays', () => {
  const change = { type: 'UPDATE', id: 'a', data: { disabled: null } }
  const told = { operations: [change], baseVersion: 1, newVersion: 2 }
  expect(inForm(messageForms, '14', structuredClone(told))).toStrictEqual(told)
})

test('a refusal in place of a record is a number', () => {
  expect(inForm(forms, 'POST /api/installation/feildbus/modbus/new', '0')).toBe(0)
})

// The form goes by place: the first entry is a list of numbers, the second a single number.
test('a list of different things has each in its form', () => {
  expect(inForm(robotForms, 'forwardKinematics', [['0.1', 0], '0'])).toEqual([[0.1, 0], 0])
})

// `slice(4)` cuts off "GET " and leaves the path for the POST key.
test.each([
  'GET /api/firmware/firmware-process-status', // the last update was interrupted
  `POST ${installed.slice(4)}/toolIo/set-rs485-sensor`, // the sensor could not be enabled
])('only who says so says no to %s', (service) => {
  // Null has to give undefined, not false: a missing answer must not be taken for a reported
  // failure, while 0 and false both are one.
  expect([null, false, 0].map((told) => inForm(forms, service, told))).toEqual([
    undefined,
    false,
    false,
  ])
})

// `toEqual` treats a missing key and an undefined one alike, but would fail on a null that was
// filled in.
test('a plug-in whose state the store leaves out has not just been installed', () => {
  const list = { data: [{ name: 'a', isInstalled: 2 }] } // null would say so
  expect(inForm(storeForms, 'POST /app/getAppList', structuredClone(list))).toEqual(list)
})

// The number 0 becomes the text "0" for a mask. A single message is wrapped in a list, its null
// `args` become an empty list, and a flag or number among them becomes text.
test('masks are texts, and a message may come alone', () => {
  expect(inForm(topicForms, 'standard_digital_input_bits', 0)).toBe('0')
  const message = { code: '7', level: 'ERROR', source: 'Robot', args: null }
  expect(inForm(topicForms, 'message', message)).toMatchObject([{ code: 7, args: [] }])
  const args = ['Welding', false, 7]
  const heard = inForm(topicForms, 'message', [{ ...message, args }])
  expect(heard).toMatchObject([{ args: ['Welding', 'false', '7'] }])
})
