export type VariableType = 'Any' | 'Integer' | 'Float' | 'Boolean' | 'Waypoint'

/** A named value of the installation, which every program can use. Old backends know only name and value. */
export interface InstallationVariable {
  name: string
  /** As a script would write it. */
  value: string
  persistVariableType?: VariableType
  /** What it holds when a program starts, unless it persists. */
  defaultValue?: string
  /** Of an Integer or a Float. */
  minimum?: number
  maximum?: number
  /** The variable persists. */
  sync?: boolean
  /** 1 or true: it is not for the operator. */
  hide?: number | boolean
  /** Of a Waypoint, where the backend keeps it beside the value. */
  featureId?: string
}

/** That of a Boolean may arrive as true or false. The text "True" stays one. */
type Told = Omit<InstallationVariable, 'value' | 'defaultValue'> & {
  value: unknown
  defaultValue?: unknown
}

declare global {
  interface BoxApi {
    'GET /api/installation/general/variables/all': () => Told[]
    /** Gives its name. */
    'POST /api/installation/general/variables/add': (first?: {
      value?: string
      type?: VariableType
    }) => string
    'PATCH /api/installation/general/variables/rename': (names: {
      name: string
      newName: string
    }) => void
    'PATCH /api/installation/general/variables/edit': (
      whole: Omit<InstallationVariable, 'hide' | 'featureId'>,
    ) => void
    'POST /api/installation/general/variables/batch-delete': (gone: { names: string[] }) => void
  }
}
