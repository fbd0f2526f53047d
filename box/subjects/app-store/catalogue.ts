/*
 * Holds the fixed stock of the invented app store: the plug-ins on offer, their icons and the
 * package files that lie on the box. Offers are looked up by name, and their ids are derived from
 * their order in the table. Addresses and icon paths are computed from names rather than stored,
 * so renaming a plug-in changes both. Nothing here changes while the program runs.
 */
import { PluginKind, type Feature } from '@/shared/wire/app-store'

export const KINDS = [
  { name: PluginKind.PENDANT, code: 1 },
  { name: PluginKind.CONTROLLER, code: 2 },
]
/**
 * Taken by position, so the order of `KINDS` matters: `PENDANT` is 1 and `CONTROLLER` is 2.
 * Swapping the entries above would swap the two constants.
 */
export const [PENDANT, CONTROLLER] = KINDS.map(({ code }) => code)

/**
 * The order is fixed, as readers pick the language by index: 0 is English, 1 is Chinese.
 */
export type Words = [english: string, chinese: string]

/** A plug-in that the store offers. All are invented, and none has any code. */
export interface Offer {
  /**
   * Given by `CATALOGUE` from the place in the table, never written by hand.
   */
  id: number
  name: string
  kind: number
  title: Words
  description: Words
  /**
   * Left out when there is nothing to tell; the record then has no changelog in either language.
   */
  changelog?: Words
  tags: Words[]
  author: string
  /** MB */
  size: number
  /**
   * It has no time zone, so `Date.parse` takes it as local time of the machine that runs this.
   */
  released: string
  /** The oldest first. */
  versions: string[]
  /**
   * Kept apart from `versions`, whose last entry counts as the latest. Were it added there, it
   * would be offered as an ordinary update.
   */
  preRelease?: string
  /**
   * `start` also decides whether the lists report a run state for the plug-in; without it that
   * state stays undefined.
   */
  features: Feature[]
  /** The key of the configuration page that it opens. */
  page?: string
  /** The plug-in's icon: a hue, and lines on a grid of 24. */
  icon?: [hue: number, lines: string]
}

/**
 * It is passed on unescaped. A client that shows it as text displays the tags; one that inserts it
 * as HTML would make "bold" bold and run the `onerror` handler, since the reserved `.invalid`
 * domain never resolves.
 */
const MARKUP = '<img src="http://example.invalid/x" onerror="alert(1)"><b>bold</b>'
/**
 * Tags that several offers share are constants, so their wording stays the same in each.
 */
const TOOLS: Words = ['Tools', '工具']
const DATA: Words = ['Data', '数据']
const SERVICE: Words = ['Service', '维护']
const PROCESS: Words = ['Process', '工艺']

/**
 * Add new offers at the end: an entry put in between shifts the ids of those after it.
 */
const offers: Omit<Offer, 'id'>[] = [
  {
    name: 'path-notebook',
    kind: PENDANT,
    title: ['Path Notebook', '轨迹笔记'],
    description: [
      'Records paths that are led by hand, and plays them back.',
      '记录手动拖动的轨迹并回放。',
    ],
    changelog: ['Longer recordings.', '支持更长的记录。'],
    tags: [TOOLS, ['Teaching', '示教']],
    author: 'Vuro',
    size: 4.2,
    released: '2025-03-07T09:05',
    versions: ['1.0.0', '1.1.0', '2.0.0'],
    preRelease: '2.1.0',
    features: ['jumpto', 'enable'],
    page: 'Record',
    icon: [215, 'M4 18c8 0 2-12 9-12 4 0 3 7 7 7M4 18h.01M20 13h.01'],
  },
  {
    name: 'cycle-counter',
    kind: PENDANT,
    title: ['Cycle Counter', '节拍计数器'],
    description: ['Counts the cycles of each shift.', '统计每个班次的节拍数。'],
    changelog: [
      'Shifts may span midnight.\nCounts outlast a restart.',
      '班次可以跨越午夜。\n重启后保留计数。',
    ],
    tags: [DATA],
    author: 'Larkfield Automation',
    size: 1.8,
    released: '2025-05-19T14:30',
    versions: ['1.2.0', '1.3.0'],
    features: ['enable'],
    icon: [150, 'M6 19v-6M12 19V5M18 19v-9'],
  },
  {
    name: 'data-bridge',
    kind: CONTROLLER,
    title: ['Data Bridge', '数据网桥'],
    description: [
      "Passes the arm's state on to the plant's database.",
      '将机械臂状态转发到工厂数据库。',
    ],
    tags: [DATA, ['Network', '网络']],
    author: 'Vuro',
    size: 12.5,
    released: '2025-01-22T08:00',
    versions: ['3.0.1'],
    features: ['enable', 'start', 'restart'],
    icon: [265, 'M4 9h15l-4-4M20 15H5l4 4'],
  },
  {
    name: 'wear-monitor',
    kind: CONTROLLER,
    title: ['Wear Monitor', '磨损监测'],
    description: ['Watches the joint currents for signs of wear.', '通过关节电流监测磨损迹象。'],
    tags: [SERVICE],
    author: 'Tarn Instruments',
    size: 7,
    released: '2024-11-04T16:45',
    versions: ['0.9.0'],
    features: ['start'],
    icon: [350, 'M3 12h4l3-7 4 14 3-7h4'],
  },
  {
    name: 'glue-dispenser',
    kind: CONTROLLER,
    title: ['Glue Dispenser', '点胶控制'],
    description: [
      "Keeps the bead even, whatever the tool's speed.",
      '在任何工具速度下保持胶线均匀。',
    ],
    tags: [PROCESS],
    author: 'Larkfield Automation',
    size: 5.6,
    released: '2025-02-11T10:20',
    versions: ['2.4.0'],
    features: ['enable', 'restart'],
    icon: [25, 'M12 4c3 4 6 7 6 10a6 6 0 0 1-12 0c0-3 3-6 6-10z'],
  },
  {
    name: 'unit-converter',
    kind: PENDANT,
    title: ['Unit Converter', '单位换算'],
    description: ['Converts lengths, angles and forces.', '换算长度、角度和力。'],
    tags: [TOOLS],
    author: 'Vuro',
    size: 0.4,
    released: '2024-08-30T12:00',
    versions: ['1.0.2'],
    features: [],
  },
  {
    name: 'shift-planner',
    kind: PENDANT,
    title: ['Shift Planner', '班次计划'],
    description: ['Reminds of tool changes and inspections.', '提醒更换工具和定期检查。'],
    tags: [SERVICE, TOOLS],
    author: 'Tarn Instruments',
    size: 2.3,
    released: '2025-04-02T07:15',
    versions: ['1.5.0'],
    features: ['enable'],
    icon: [190, 'M5 6h14v13H5zM5 10h14M9 4v3M15 4v3'],
  },
  {
    name: 'sanding-assist',
    kind: CONTROLLER,
    title: ['Sanding Assist', '打磨助手'],
    description: ['Lays sanding strokes over a taught area.', '在示教区域上生成打磨路径。'],
    tags: [PROCESS],
    author: 'Vuro',
    size: 18,
    released: '2025-06-10T11:40',
    versions: ['1.0.0'],
    features: ['enable', 'start'],
    icon: [40, 'M5 6h14v4H5v4h14v4H5'],
  },
  {
    name: 'label-printer',
    kind: CONTROLLER,
    title: ['Label Printer', '标签打印'],
    description: ['Prints a label for each finished part.', '为每个成品打印标签。'],
    tags: [TOOLS],
    author: 'Larkfield Automation',
    size: 3.1,
    released: '2024-12-12T13:10',
    versions: ['4.1.0'],
    features: ['enable', 'start'],
    icon: [300, 'M4 5h8l8 8-7 7-9-9zM8 9h.01'],
  },
  {
    name: 'markup-sample',
    kind: PENDANT,
    title: ['<i>Markup</i> Sample', '<i>标记</i>示例'],
    description: [MARKUP, MARKUP],
    changelog: [MARKUP, MARKUP],
    tags: [['<u>tag</u>', '<u>标签</u>']],
    author: '<a href="http://example.invalid">Nobody</a>',
    size: 0.1,
    released: '2024-06-01T00:00',
    versions: ['0.1.0', '0.2.0'],
    features: [],
    icon: [220, 'M9 7l-5 5 5 5M15 7l5 5-5 5'],
  },
]

/**
 * The first offer gets 101, the second 102, and the last of these ten 110.
 */
export const CATALOGUE: Offer[] = offers.map((offer, place) => ({ ...offer, id: 101 + place }))

/**
 * Gives undefined for a missing name and for plug-ins that came from a package, such as
 * `torque-logger`. Callers use that to tell the two origins apart.
 */
export const offerOf = (name: string | undefined) => CATALOGUE.find((offer) => offer.name === name)

/** Only ever compared: nothing is fetched from it. */
export const addressOf = (name: string, version: string) =>
  `https://store.invalid/packages/${name}-${version}.app`

/**
 * Both the links in the lists and the lookup in `iconFile` use this, so the two can't drift apart.
 */
export const iconPath = (name: string) => `/icons/${name}.svg`

/**
 * The path is compared with the icon path of each offer and never reaches the file system. An
 * unknown path and an offer without an icon, such as `unit-converter`, both fall back to the empty
 * list, leave `lines` undefined and so give no file.
 */
export function iconFile(path: string) {
  const [hue, lines] = CATALOGUE.find(({ name }) => iconPath(name) === path)?.icon ?? []
  if (!lines) return undefined
  // The drawing grid runs from 0 to 24. The view starts at -6 and is 36 wide, which leaves a
  // margin of 6 on each side for the coloured ground.
  const content = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-6 -6 36 36">
<rect x="-6" y="-6" width="36" height="36" fill="hsl(${hue} 62% 44%)"/>
<path d="${lines}" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/></svg>`
  return { content, type: 'image/svg+xml' }
}

/** The package files on the box, by folder: name and bytes. They are only names. */
export const PACKAGE_FOLDERS = new Map<string, [name: string, size: number][]>([
  [
    '/packages/delivered',
    [
      ['data-bridge-3.0.1.app', 13_107_200],
      ['torque-logger-1.10.0.app', 1_048_576],
      ['torque-logger-1.9.0.app', 987_136],
    ],
  ],
  ['/packages/own', [['door-opener-0.3.0.app', 1536]]],
])
