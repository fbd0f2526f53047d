import { IoType } from '@/shared/robot/constants'
import type { IoViewEntry, Search } from '@/shared/wire/pickers'
import type { Box } from '../box'
import { programVariables } from '../backend/variables'
import { subject, type Routes } from '../subject'

/** The pins by the views in which lists show them. */
const pins = [
  { view: 'Digital', input: 'DI', output: 'DO', count: 16, type: IoType.DIGITAL },
  { view: 'Configurable', input: 'CI', output: 'CO', count: 8, type: IoType.DIGITAL },
  { view: 'Tool', input: 'TI', output: 'TO', count: 4, type: IoType.DIGITAL },
  { view: 'Analog', input: 'AI', output: 'AO', count: 4, type: IoType.ANALOG },
]
type Pins = (typeof pins)[number]

const entries = (shown: Pins[], side: 'input' | 'output') =>
  shown.flatMap(({ count, type, [side]: prefix }) =>
    Array.from({ length: count }, (_, pin): IoViewEntry => {
      const name = prefix + String(pin).padStart(2, '0')
      return {
        name,
        defaultName: name,
        type,
        interfaceType: 0,
        action: 0,
        enableStatus: 0,
        workingModeCurrent: true,
      }
    }),
  )

const lists = (isShown: (pins: Pins) => boolean) => {
  const shown = pins.filter(isShown)
  return { input: entries(shown, 'input'), output: entries(shown, 'output') }
}

function page<Entry extends string | { name: string }>(all: Entry[], search: Search) {
  const { keyword, pageNum, pageSize } = search
  const found = all.filter((entry) =>
    (typeof entry === 'string' ? entry : entry.name).includes(keyword),
  )
  return { list: found.slice((pageNum - 1) * pageSize, pageNum * pageSize) }
}

/** What the keyboard for expressions offers. */
function routes(box: Box): Routes {
  const functions = () => Object.keys(box.program.functions)
  const variables = () =>
    Object.entries(programVariables(box)).map(([name, value]) => ({
      name,
      type: 0 as const,
      value,
    }))
  const places = () => [
    ...box.installation.data.features.map(({ name, hasDefined }) => ({
      name,
      hasDefined,
      sourceType: 'feature' as const,
    })),
    ...Object.keys(box.openProgram.content.waypoints).map((name) => ({
      name,
      hasDefined: true,
      sourceType: 'waypoint' as const,
    })),
  ]

  return {
    'GET /api/installation/general/io/view': ({ view }) =>
      lists((group) => view === 'All' || view === group.view),
    'GET /api/installation/general/io/query-list-for-keyboard': ({ signalType }) =>
      lists(({ type }) => signalType === (type === IoType.DIGITAL ? 'Digital' : 'Analog')),
    'GET /api/program/assignment/all': variables,
    'POST /api/program/assignment/search-by-keyword': (search) => page(variables(), search),
    'POST /api/installation/general/features/search-by-keyword': (search) => page(places(), search),
    'GET /api/robot/functions': functions,
    'POST /api/robot/search-by-keyword': (search) => page(functions(), search),
  }
}

export default subject({
  routes,
  since: {
    ioSignalTypes: ['/api/installation/general/io/query-list-for-keyboard'],
    pagedPickers: [
      '/api/program/assignment/search-by-keyword',
      '/api/installation/general/features/search-by-keyword',
      '/api/robot/search-by-keyword',
    ],
  },
})
