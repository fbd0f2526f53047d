import type { PluginRecord } from '@/shared/wire/plugins'

/** The skill that keeps a plug-in from being switched on: only the first enabled one counts. */
export function blockingSkill(plugins: readonly PluginRecord[], wanted: PluginRecord) {
  const first = plugins.find(({ enable }) => enable)
  return wanted.type === 'PLUGIN' && first?.type === 'CRAFT' ? first : undefined
}
