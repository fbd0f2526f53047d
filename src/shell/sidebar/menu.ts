/*
 * Holds the entries of the sidebar and works out, from the store, what each is called and whether
 * it is closed. Nothing is cached: both functions read the state on every call, so a template or
 * computed value that uses them follows its changes.
 */
import type { IconName } from '@/kit/icons'
import { state } from '@/store'
import { armIsReady, isModeUnknown } from '@/store/getters'
import { t, tr } from '@/texts'
import type { TextKey } from '@/texts/rows'
import { NOT_LINKED } from '../mode/modes'
import type { ScreenName } from '../navigation/go'
import { pluginName } from '../services/housekeeping'

interface Entry {
  screen: ScreenName
  icon: IconName
  title: TextKey
}

export const menuEntries: Entry[] = [
  { screen: 'Dashboard', icon: 'home', title: 'sidebar.Home' },
  { screen: 'Program', icon: 'program', title: 'sidebar.Program' },
  { screen: 'Installation', icon: 'configure', title: 'Configure' },
  { screen: 'Move', icon: 'move', title: 'Move' },
  { screen: 'I/O', icon: 'io', title: 'I/O' },
]

/** A machine with one job calls its program by that. */
export function titleOf({ screen, title }: Entry) {
  const { customizationSystemMode, customizationData } = state.data
  // The cast only satisfies the type of `t`; at run time the entry's own title is looked up.
  if (screen !== 'Program' || customizationSystemMode !== 'skill') return t(title as 'Move')
  if (customizationData.enableWelding) return t('weldingNameSpace.Welding')
  const name = pluginName.value
  // Only the first letter is raised: 'palletizing' becomes 'Palletizing', and the rest of the name
  // is kept as it is.
  return tr(name.charAt(0).toUpperCase() + name.slice(1))
}

/** All but the home screen are of no use without an arm. What the Move screen is asked for may close others. */
export function isDisabled({ screen }: Pick<Entry, 'screen'>) {
  const { robotStatusNow, isLinkMode, disabledMenu } = state.data
  // Comes before the exception for the home screen, so this list can close that one as well.
  if (disabledMenu.some((name) => name === screen)) return true
  if (screen === 'Dashboard') return false
  const hasArm = state.ipConnect.controlWsRes && robotStatusNow !== 'Disconnected'
  // A mode that is not known yet counts as linked, so the screens in `NOT_LINKED` stay closed
  // until it is.
  const mayBeLinked = isLinkMode || isModeUnknown.value
  return !hasArm || !armIsReady.value || (mayBeLinked && NOT_LINKED.includes(screen))
}
