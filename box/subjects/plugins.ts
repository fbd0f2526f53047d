import { Refusal } from '../doors/refusal'
import { subject } from '../subject'
import { isWeldingBox } from './welding/edition'

declare module '../subject' {
  interface Settings {
    /** By name. */
    enabledPlugins: string[]
  }
  interface LiveState {
    /** The plug-ins that were enabled when the box started. */
    runningPlugins: string[]
  }
}

const INSTALLED = [
  ['palletizing', 'Palletizing', 'CRAFT', '1.3.0', 'Stacks boxes by a pattern'],
  ['screwdriver', 'Screwdriver', 'PLUGIN', '2.0.1', 'Drives an electric screwdriver'],
  ['barcode', 'Barcode reader', 'PLUGIN', '0.9.4', 'Reads codes from a serial scanner'],
].map(([name, displayName, type, version, description]) => ({
  name,
  displayName,
  type,
  version,
  description,
  path: `extensions/${name}`,
  displayIcon: 'icon.png',
  group: '',
  hasBuiltInPlugin: true,
}))

export default subject({
  settings: { enabledPlugins: [] },
  live: ({ settings }) => ({ runningPlugins: settings.now.enabledPlugins }),
  routes: ({ settings, runningPlugins }) => ({
    'GET /api/plugin': () =>
      INSTALLED.map((one) => ({ ...one, enable: settings.now.enabledPlugins.includes(one.name) })),
    'POST /api/plugin/start-plugin'({ name, enable }) {
      const names = INSTALLED.map((one) => one.name)
      if (!names.includes(name)) throw new Refusal(400, 'There is no such plug-in', '插件不存在')
      const isOn = (one: string) =>
        one === name ? enable : settings.now.enabledPlugins.includes(one)
      settings.set({ enabledPlugins: names.filter(isOn) })
      return true
    },
    // A machine that does one job names that job's plug-in first.
    'GET /api/settings/preferences/plugin': () =>
      isWeldingBox({ settings }) ? ['welding', ...runningPlugins] : runningPlugins,
  }),
  since: { pluginList: ['/api/plugin'] },
})
