export const ScriptStatus = { running: 1, notRunning: 2 } as const

export interface BackgroundScriptEntry {
  name: string
  /** By this every request names it. */
  scriptPath: string
  /** A `ScriptStatus`, or another number that means nothing to us. */
  status: number
  isAutoStart: boolean
}

// False is a refusal.
declare global {
  interface BoxApi {
    'GET /api/installation/general/background-script/all': () => BackgroundScriptEntry[]
    'POST /api/installation/general/background-script/add': (script: { path: string }) => boolean
    'POST /api/installation/general/background-script/delete': (script: { path: string }) => boolean
    'POST /api/installation/general/background-script/run': (script: { path: string }) => boolean
    /** All of them. */
    'POST /api/installation/general/background-script/stop': (nothing: object) => boolean
    'POST /api/installation/general/background-script/change-auto-run': (script: {
      path: string
      status: boolean
    }) => boolean
  }
}
