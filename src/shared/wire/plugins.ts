/** A plug-in that is installed on the controller. */
export interface PluginRecord {
  name: string
  path: string
  /** "PLUGIN", or "CRAFT" for a skill. */
  type: string
  description: string
  displayName: string
  displayIcon: string
  group: string
  version: string
  hasBuiltInPlugin: boolean
  enable: boolean
}

declare global {
  interface BoxApi {
    'GET /api/plugin': () => PluginRecord[] | null
    /** Takes effect at the next restart. */
    'POST /api/plugin/start-plugin': (plugin: { name: string; enable: boolean }) => boolean
  }
}
