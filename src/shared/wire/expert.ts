export interface OemPackage {
  name: string
  version: string
  /** The package is chosen to be loaded. */
  status: boolean
}

export interface CustomizationItem {
  group: string
  field: string
  /** What it is called. */
  key: string
  value: boolean
}

export interface DatabaseDescription {
  database: string
  table: { name: string }[]
}

export type TableRow = Record<string, unknown>

/** The code of a reply about a serial number that names no known type. */
export const NOT_DECODABLE = 5306

declare global {
  interface BoxApi {
    'POST /api/settings/dev-ser-num/control-box-type': (box: { number: string }) => string
    'POST /api/settings/dev-ser-num/control-box-type-v2': (box: { number: string }) => {
      disPlayName: string
      configName: string
    }
    /** `type` 1: of the arm, 2: of the control box. Gives 1 when it is written. */
    'POST /api/settings/dev-ser-num/update': (device: { type: 1 | 2; number: string }) => number
    'POST /api/settings/dev-ser-num/clear': (device: { type: 1 | 2 }) => boolean

    'GET /api/expert/oem-list': () => OemPackage[]
    'DELETE /api/expert/delete-oem': (oem: { name: string }) => void
    'POST /api/expert/uninstall-oem': (oem: { name: string }) => void
    'PATCH /api/expert/load-oem': (choice: { name: string; status: boolean }) => void
    'GET /api/expert/get-custom': () => CustomizationItem[]
    'PATCH /api/expert/set-custom': (item: CustomizationItem) => void
    'GET /api/expert/database': () => DatabaseDescription[]
    'GET /api/expert/table-data': (table: { name: string }) => { data: TableRow[] }[]
  }
}
