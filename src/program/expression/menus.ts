/*
 * Builds the keyboard's menus of signals, variables, poses and functions from what the control box
 * answers. `boxMenus` puts them together: `listMenu` serves the plain lists and loads further
 * pages on request, `ioMenus` serves inputs and outputs. The menus are returned at once and fill
 * when the answers arrive, for which they are reactive. What the box supports, as `has` tells,
 * decides between whole lists and pages, and whether signals are asked for by type.
 */
import { shallowReactive } from 'vue'
import {
  functionOption,
  menuName,
  nameOption,
  type Menu,
  type MenuOption,
  type OpenMenus,
  type TypeTokens,
} from '@/kit/expression/menu'
import { loadable } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { features, signals as allSignals, variables } from '@/link/installation/lists'
import {
  assignmentApi,
  installationFeaturesApi,
  installationIoSetupApi,
  robotApi,
} from '@/shared/paths'
import type { Page, Search } from '@/shared/wire/pickers'
import { has } from '@/store/has'
import { t } from '@/texts'

/** What the control box knows by name, asked for when a keyboard opens. */
export const boxMenus: OpenMenus = (type) => [
  ...ioMenus(nameOption(type, 'Io')),
  [
    listMenu(t('Variable'), {
      all: variables.read,
      search: (search) => $service(assignmentApi.searchByKeyword, 'post', search),
      show: (entries) => entries.map(nameOption(type, 'Variable')),
    }),
  ],
  [
    listMenu<Place>(t('Pose'), {
      title: t('Coordinate'),
      all: features.read,
      search: (search) => $service(installationFeaturesApi.searchByKeyword, 'post', search),
      // Undefined places are left out only here, after the page was counted, so they don't end the
      // paging early.
      show: (places) => places.filter(({ hasDefined }) => hasDefined).map(placeOption(type)),
    }),
  ],
  [
    listMenu(t('Function'), {
      all: () => $service(robotApi.function, 'get'),
      search: (search) => $service(robotApi.searchByKeyword, 'post', search),
      show: (names) => names.map(functionOption(type)),
    }),
  ],
]

interface Place {
  name: string
  hasDefined: boolean
  sourceType?: 'feature' | 'waypoint'
}

/**
 * Only an explicit `waypoint` makes one. A place without a `sourceType` is offered as a feature.
 */
const placeOption = (type: TypeTokens) => (place: Place) =>
  nameOption(type, place.sourceType === 'waypoint' ? 'Waypoint' : 'Feature')(place)

const PAGE_SIZE = 20

interface Source<Entry> {
  title?: string
  all: () => Promise<Entry[]>
  search: (search: Search) => Promise<Page<Entry>>
  show: (entries: Entry[]) => MenuOption[]
}

/** Older control boxes send the whole list, newer ones a page at a time. */
export function listMenu<Entry>(word: string, { title = word, all, search, show }: Source<Entry>) {
  let next: number | undefined = 1 // none while one is loading, and after the last

  async function more() {
    if (!next) return
    const pageNum = next
    // Cleared before the wait, so a second call in the meantime returns at once and no page is
    // added twice.
    next = undefined
    try {
      const page = await (has.pagedPickers
        ? search({ keyword: '', pageNum, pageSize: PAGE_SIZE })
        : all())
      // Takes a bare list as well as a page, and counts an empty reply as no entries.
      const entries = Array.isArray(page) ? page : (page?.list ?? [])
      // Counts what the box sent, not what `show` leaves. 20 entries ask for another page, 19 are
      // the last. A list of exactly 40 costs a third, empty request.
      if (has.pagedPickers && entries.length === PAGE_SIZE) next = pageNum + 1
      // A new array, since `shallowReactive` doesn't notice a push into the old one.
      menu.options = [...menu.options, ...show(entries)]
    } catch {
      next = pageNum // the operator knows of it, and may ask again
    }
  }

  const menu: Menu = shallowReactive({
    label: menuName(word),
    title: menuName(title),
    options: [],
    more,
  })
  // The first page is asked for without waiting. `more` catches its own failures, so nothing is
  // left unhandled.
  void more()
  return menu
}

type Side = 'input' | 'output'

/** Newer control boxes list signals by their type. */
function ioMenus(offer: ReturnType<typeof nameOption>): Menu[][] {
  const types = [
    { text: t('Digital IO'), value: 'Digital' },
    { text: t('AnalogIO'), value: 'Analog' },
    { text: 'Modbus', value: 'MODBUS' },
    { text: 'Profinet', value: 'PROFINET' },
    { text: 'EtherNet/Ip', value: 'EIP' },
  ]
  // Without signal types the argument has no effect, and the reading covers all signals.
  const read = (signalType: string) =>
    has.ioSignalTypes
      ? $service(installationIoSetupApi.ioListForKeyboard, 'get', { signalType })
      : allSignals.read()
  const digital = read('Digital') // one request for both sides

  // Each side has its own `lists` and type menu, so choosing Analog for the inputs leaves the
  // outputs as they are.
  function menusOf(side: Side, word: string) {
    const lists = loadable((_signal, answer: typeof digital) => answer)
    void lists.reload(digital)
    const signals: Menu = {
      label: menuName(word),
      title: menuName(word),
      // A getter, so the options follow `lists` and are empty as long as it has no value.
      get options() {
        return lists.value?.[side].map(offer) ?? []
      },
    }
    const typeMenu: Menu = shallowReactive({
      label: types[0].text,
      title: t('Type'),
      options: types.map(({ text, value }) => ({
        text,
        choose() {
          typeMenu.label = text
          // Dropped before the new request, so that signals of the former type don't stand under
          // the new label while it runs.
          lists.drop()
          void lists.reload(read(value))
        },
      })),
    })
    // The type menu appears only where the box can list by type. Elsewhere its choice would change
    // nothing.
    return has.ioSignalTypes ? [typeMenu, signals] : [signals]
  }

  return [menusOf('input', t('Input')), menusOf('output', t('Output'))]
}
