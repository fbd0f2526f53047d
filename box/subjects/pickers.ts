import type { Search } from '@/shared/wire/pickers'
import type { Box } from '../box'
import { featuresOf } from '../backend/features'
import { variableEntries } from '../backend/variables'
import { subject, type Routes } from '../subject'

function page<Entry extends string | { name: string }>(all: Entry[], search: Search) {
  const { keyword, pageNum, pageSize } = search
  const found = all.filter((entry) =>
    (typeof entry === 'string' ? entry : entry.name).includes(keyword),
  )
  return { list: found.slice((pageNum - 1) * pageSize, pageNum * pageSize) }
}

/** What the keyboard for expressions offers. */
function routes(box: Box): Routes {
  const functions = () => box.program.functionNames
  const variables = () => variableEntries(box)
  const places = () => [
    ...featuresOf(box).map(({ name, hasDefined }) => ({
      name,
      hasDefined,
      sourceType: 'feature' as const,
    })),
    ...box.named.names('waypoint').map((name) => ({
      name,
      hasDefined: box.named.taught.has(name),
      sourceType: 'waypoint' as const,
    })),
  ]

  return {
    'GET /api/program/assignment/all': variables,
    'GET /api/program/assignment/variables': () => [
      ...variables().map(({ name, type }) => ({ name, type, hasDefined: true })),
      ...places().map(({ sourceType, ...place }) => ({
        ...place,
        type: sourceType === 'feature' ? (2 as const) : (3 as const),
      })),
    ],
    'POST /api/program/assignment/search-by-keyword': (search) => page(variables(), search),
    'POST /api/installation/general/features/search-by-keyword': (search) => page(places(), search),
    'GET /api/robot/functions': functions,
    'POST /api/robot/search-by-keyword': (search) => page(functions(), search),
  }
}

export default subject({
  routes,
  since: {
    pagedPickers: [
      '/api/program/assignment/search-by-keyword',
      '/api/installation/general/features/search-by-keyword',
      '/api/robot/search-by-keyword',
    ],
  },
})
