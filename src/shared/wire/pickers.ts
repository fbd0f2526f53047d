import type { IoType } from '../robot/constants'
import type { Feature } from './installation'
import type { InstallationVariable } from './variables'

/** A signal, as lists show it. */
export interface IoViewEntry {
  name: string
  /** The pin. */
  defaultName: string
  type: IoType
  interfaceType: number
  /** The number of the action that it is bound to, 0 without one. */
  action?: number
  /** Of an input without an action: 1 it powers on at the start, 2 it runs the program, 3 both. */
  customAction?: number
  /** Who may set an output by hand: 0 everybody, 1 only in manual mode, from 2 on nobody. */
  enableStatus: number
  /** False: the action of the input can't be changed. */
  workingModeCurrent?: boolean
  /** Of an output that tells of a waypoint: the variable, and how near each joint must be, in rad. */
  objectVariable?: { name: string }
  threshold?: number
  /** The range of an analog one. `vaType` 1: in V, 2: in mA. */
  min?: number
  max?: number
  vaType?: 1 | 2
}

export interface IoLists {
  input: IoViewEntry[]
  output: IoViewEntry[]
}

/** `type` 0: of the program, 1: of the installation. */
export interface VariableEntry extends InstallationVariable {
  type: 0 | 1
  /** Of one of the program, where the backend tells it. */
  initialValue?: string
}

/** What a relative waypoint can start from. `type` 0 and 1: variables, 2: a feature, 3: a waypoint. */
export interface RelativeReferenceEntry {
  name: string
  type: 0 | 1 | 2 | 3
  hasDefined: boolean
}

/** Pages are counted from 1; the last one is short. */
export interface Search {
  keyword: string
  pageNum: number
  pageSize: number
}
/** Some backends send the bare list. */
export type Page<Entry> = { list: Entry[] } | Entry[]

declare global {
  interface BoxApi {
    /** "All", "Digital", "Analog", "Tool", "Configurable" … */
    'GET /api/installation/general/io/view': (query: { view: string }) => IoLists
    /** "All", "Digital", "Analog", "MODBUS", "PROFINET" or "EIP" */
    'GET /api/installation/general/io/query-list-for-keyboard': (query: {
      signalType: string
    }) => IoLists
    'GET /api/program/assignment/all': () => VariableEntry[]
    'GET /api/program/assignment/variables': () => RelativeReferenceEntry[]
    'POST /api/program/assignment/search-by-keyword': (search: Search) => Page<VariableEntry>
    /** Features and waypoints. */
    'POST /api/installation/general/features/search-by-keyword': (
      search: Search,
    ) => Page<Pick<Feature, 'name' | 'hasDefined'> & { sourceType: 'feature' | 'waypoint' }>
    /** The functions of scripts. */
    'GET /api/robot/functions': () => string[]
    'POST /api/robot/search-by-keyword': (search: Search) => Page<string>
  }
}
