/*
 * Checks which installation pages are offered, and in which section and order, as the backend
 * version, the abilities of the machine and its mode change. The page records are the real ones,
 * collected from the page folders, so a condition changed in any of them is tried here. Each case
 * sets the store by dispatch and then asks the menu functions, which read the store when they are
 * called.
 */
import { beforeEach, expect, test } from 'vitest'
import { defaultCustomization, defaultUniqueFunction } from '@/shared/robot/machine'
import { dispatch } from '@/store'
import type { PageRecord, Section } from './frame/record'
import { defaultSection, offeredPage, sectionTitles, tilesOf } from './menus'

/**
 * Eager loading gives the records themselves instead of loaders, so the array is complete before
 * the first test runs.
 */
const pages = Object.values(
  import.meta.glob<PageRecord>(['./pages/*/page.ts', '@/plugins/*/pages/*/page.ts'], {
    eager: true,
    import: 'default',
  }),
)
const keysOf = (section: Section) => tilesOf(pages, section).map(({ key }) => key)

// A common start for each test. A test that depends on other values, such as the abilities or the
// customization, dispatches them itself.
beforeEach(() => {
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  dispatch('data/protocol', 'LEGACY')
  dispatch('data/isNewProtocolRobot', false)
  dispatch('data/collisionSetting', { is_dynamic_para_support: true })
  dispatch('data/customizationSystemMode', 'normal')
})

test('no two pages share a key', () => {
  expect(new Set(pages.map(({ key }) => key)).size).toBe(pages.length)
})

test.each([
  ['1.3.0', 'Collision DragDamping', 'CollisionV2 Planes'],
  ['1.4.0', 'CollisionV2', 'Collision DragDamping'],
  ['1.15.2.0', 'Planes', 'Profinet ICMGateway'],
  ['1.15.2.1', 'Profinet', 'ICMGateway'],
  ['1.15.7', 'BackgroundScript Camera', 'Profinet ConveyorBelt'],
  ['1.16.9.1', 'ObstacleMarker', 'Profinet BackgroundScript Camera'],
  ['1.22.0', 'Camera Profinet ICMGateway ToolPosition', 'BackgroundScript'],
  ['1.33.0', 'Grippers EtherNetIp', 'ExternalAxis ThreePosition'],
  ['1.34.8', 'ExternalAxis', 'ThreePosition'],
])('a backend %s has %s, but not %s', (version, shown, hidden) => {
  dispatch('ipConnect/backendInterfaceVersion', version)
  const asked = `${shown} ${hidden}`.split(' ')
  // The filter keeps the order asked, so one comparison covers both lists: a missing page shortens
  // the result and an unwanted one lengthens it.
  expect(asked.filter((key) => offeredPage(pages, key))).toEqual(shown.split(' '))
})

test('the machine decides on the lamp, the handheld controller, collision and the safety inputs', () => {
  const asked = ['PilotLamp', 'HandleSetting', 'CollisionV2', 'IO']
  const titles = () => asked.map((key) => offeredPage(pages, key)?.title)
  // Having the handheld controller isn't enough for its page: the second half also gives it a
  // model type.
  dispatch('data/uniqueFunction', { ...defaultUniqueFunction, hasHandleIntergated: true })
  dispatch('data/collisionSetting', { is_dynamic_para_support: false })
  expect(titles().filter(Boolean)).toEqual([])

  // The collision setting still says false from above, so CollisionV2 comes back without it.
  dispatch('data/isNewProtocolRobot', true)
  dispatch('data/uniqueFunction', {
    ...defaultUniqueFunction,
    hasBaseLedIntergated: true,
    hasHandleIntergated: true,
    handleModelType: 1,
    hasSafetyIo: { input: true, output: false },
  })
  expect(titles()).toEqual(['Pilot Lamp', 'Handle Setting', 'Collision', 'I/O'])
})

// Both plug-ins are enabled throughout. Only the mode decides whether the section holds the AGV
// page or the welding pages.
test('a welding machine begins with its own pages, in place of the other plug-ins', () => {
  dispatch('data/customizationData', { ...defaultCustomization, enableWelding: 1, enableAgv: 1 })
  expect([defaultSection(), keysOf('VuroCaps')]).toEqual(['General', ['Vuroagv']])

  dispatch('data/customizationSystemMode', 'skill')
  expect([defaultSection(), Object.keys(sectionTitles())[0]]).toEqual(['VuroCaps', 'VuroCaps'])
  // The joined keys also fix the order of the tiles, which comes from the place of each record.
  expect(keysOf('VuroCaps').join(' ')).toBe(
    'weldingWelder weldingSkill multiPass laser weldingConfig productDatas about',
  )
})
