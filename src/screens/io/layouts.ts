/*
 * Builds the tabs of the I/O screen for a design of control box: fixed controller tabs, then the
 * tool tab and two bus tabs. A tab's CSS grid and its blocks depend on each other, since a block
 * finds its place by the name of its list, so a renamed area needs the same change in both. The
 * tool tab and the EtherNet/IP panel depend on the store and on `has`, which are read whenever
 * `tabsOf` is called.
 */
import type { Component } from 'vue'
import type { IoDesign } from '@/shared/robot/control-boxes'
import type { IoKind } from '@/shared/wire/io'
import { state } from '@/store'
import { has } from '@/store/has'
import type { TextKey } from '@/texts/rows'
import EtherNetIp from './buses/EtherNetIp.vue'
import ModbusPanel from './buses/ModbusPanel.vue'
import { COLOURS, type Head } from './cells/head'
import Connectors from './Connectors.vue'
import HandlePanel from './HandlePanel.vue'
import SpecialLinkInputs from './SpecialLinkInputs.vue'

export interface Block extends Head {
  list: IoKind
}

export interface Tab {
  name: TextKey
  /** As CSS has it. A block stands in the area of its list's name, anything else in "other". */
  grid: string
  blocks: Block[]
  other?: Component
  /** The tab shows pins of the control box, which the tip and the wiring are about. */
  isController?: boolean
}

const { general, safety, link } = COLOURS

const block = (list: IoKind, badge: string, colour: Head['colour'], title: TextKey): Block => ({
  list,
  badge,
  colour,
  title,
})

/**
 * In the first tab the digital areas are named in both rows, so they take the full height beside
 * the two stacked analog blocks. The columns share the width as 8:5:5.
 */
const universal: Tab[] = [
  {
    name: 'General I/O',
    isController: true,
    grid: `"analogInput  digitalInput digitalOutput" 1fr
           "analogOutput digitalInput digitalOutput" 1fr / 8fr 5fr 5fr`,
    blocks: [
      block('analogInput', 'VI', general, 'Analog Input'),
      block('analogOutput', 'VO', general, 'Analog Output'),
      block('digitalInput', 'DI', general, 'Digital Input'),
      block('digitalOutput', 'DO', general, 'Digital Output'),
    ],
  },
  {
    name: 'Safety and Link I/O',
    isController: true,
    grid: '"safetyInput safetyOutput linkInput linkOutput" 1fr / 4fr 4fr 3fr 3fr',
    blocks: [
      block('safetyInput', 'SI', safety, 'Safety Input'),
      block('safetyOutput', 'SO', safety, 'Safety Output'),
      block('linkInput', 'LI', link, 'Link Input'),
      block('linkOutput', 'LO', link, 'Link Output'),
    ],
  },
]

/**
 * `as const` keeps the name a literal, so that it still fits `TextKey` when it is spread into a
 * `Tab`.
 */
const controller = { name: 'Controller I/O', isController: true } as const

/**
 * The colour doesn't follow from the list: the safety lists are drawn in the `link` colour here,
 * and in the `safety` colour in `linkInput`.
 */
const safetyOnly: Tab = {
  ...controller,
  grid: '"safetyInput safetyOutput" 1fr / 1fr 1fr',
  blocks: [
    block('safetyInput', 'CI', link, 'Configurable Input'),
    block('safetyOutput', 'CO', link, 'Configurable Output'),
  ],
}

/**
 * The safety columns span the first three rows, 16 of the 18 parts of the height, and "other"
 * takes the last 2 below them. `analogOutput` spans the lower two rows on the left.
 */
const linkInput: Tab = {
  ...controller,
  grid: `"digitalInput digitalOutput safetyInput safetyOutput" 8fr
         "analogInput  analogInput   safetyInput safetyOutput" 5fr
         "analogOutput analogOutput  safetyInput safetyOutput" 3fr
         "analogOutput analogOutput  other       other"        2fr / 1fr 1fr 1fr 1fr`,
  blocks: [
    block('digitalInput', 'DI', general, 'User Digital Input'),
    block('digitalOutput', 'DO', general, 'User Digital Output'),
    block('analogInput', 'AI', general, 'User Analog Input'),
    block('analogOutput', 'AO', general, 'User Analog Output'),
    block('safetyInput', 'CI', safety, 'Safety Input'),
    block('safetyOutput', 'CO', safety, 'Safety Output'),
  ],
  other: SpecialLinkInputs,
}

/**
 * The connectors' row is as high as its content, and the two analog blocks share what is left.
 */
const standard: Tab = {
  ...controller,
  grid: '"other other" auto "analogInput analogOutput" 1fr / 1fr 1fr',
  blocks: [
    block('analogInput', 'AI', general, 'Analog Input'),
    block('analogOutput', 'AO', general, 'Analog Output'),
  ],
  other: Connectors,
}

/**
 * The tab objects are shared by all calls of `tabsOf`, so they must not be changed in place.
 */
const CONTROLLER_TABS: Record<IoDesign, Tab[]> = {
  universal,
  safetyOnly: [safetyOnly],
  linkInput: [linkInput],
  standard: [standard],
}

/** The second model of handle has no buttons to show, and leaves no room for them. */
function toolTab(): Tab {
  const { hasHandleIntergated, handleModelType } = state.data.uniqueFunction
  // Room and panel are decided separately. Model 2 leaves a grid of two columns; any other model
  // without an integrated handle keeps the area "other" free, with no component for it.
  const hasRoom = handleModelType !== 2
  return {
    name: 'Tool I/O',
    grid: `"toolDigitalInput toolDigitalOutput ${hasRoom ? 'other other' : ''}" 1fr
           "toolAnalogInput  toolAnalogInput   ${hasRoom ? 'other other' : ''}" 1fr`,
    blocks: [
      block('toolDigitalInput', 'LI', general, 'Tool Digital Input'),
      block('toolDigitalOutput', 'LO', general, 'Tool Digital Output'),
      block('toolAnalogInput', 'AI', general, 'Tool Analog Input'),
    ],
    other: hasRoom && hasHandleIntergated ? HandlePanel : undefined,
  }
}

/**
 * Without a component the tab is still listed, with nothing for its one area. That is the case for
 * EtherNet/IP when `has.etherNetIp` is false.
 */
const busTab = (name: TextKey, other?: Component): Tab => ({
  name,
  grid: '"other" 1fr / 1fr',
  blocks: [],
  other,
})

/**
 * The universal design gives five tabs, two of them the controller's; the other designs give four.
 */
export const tabsOf = (design: IoDesign) => [
  ...CONTROLLER_TABS[design],
  toolTab(),
  busTab('Modbus', ModbusPanel),
  busTab('EtherNet/IP', has.etherNetIp ? EtherNetIp : undefined),
]
