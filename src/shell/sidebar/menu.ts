import type { IconName } from '../../kit/icons'
import { state } from '../../store'
import { t, tr } from '../../texts'
import type { TextKey } from '../../texts/rows'
import type { ScreenName } from '../go'
import { pluginName } from '../run/housekeeping'

interface Entry {
  screen: ScreenName
  icon: IconName
  title: TextKey
}

export const entries: Entry[] = [
  { screen: 'Dashboard', icon: 'home', title: 'sidebar.Home' },
  { screen: 'Program', icon: 'program', title: 'sidebar.Program' },
  { screen: 'Installation', icon: 'configure', title: 'Configure' },
  { screen: 'Move', icon: 'move', title: 'Move' },
  { screen: 'I/O', icon: 'io', title: 'I/O' },
]

/** A machine with one job calls its program by that. */
export function titleOf({ screen, title }: Entry) {
  const { customizationSystemMode, customizationData } = state.data
  if (screen !== 'Program' || customizationSystemMode !== 'skill') return t(title as 'Move')
  if (customizationData.enableWelding) return t('weldingNameSpace.Welding')
  const name = pluginName.value
  return tr(name.charAt(0).toUpperCase() + name.slice(1))
}

/** They would move a linked arm, or change what it does. */
const NOT_LINKED: ScreenName[] = ['Program', 'Installation', 'Move']

export function isDisabled({ screen }: Entry) {
  const { robotStatusNow, isLinkMode, disabledMenu } = state.data
  if (robotStatusNow === 'Disconnected' && screen !== 'Dashboard') return true
  return disabledMenu.some((name) => name === screen) || (isLinkMode && NOT_LINKED.includes(screen))
}
