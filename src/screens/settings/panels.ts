/*
 * Describes the panels of the settings screen as data: the section each belongs to, the component
 * that draws it, and the conditions under which it is offered or locked. The conditions are
 * functions, so they are judged when somebody asks, by the store and the backend's abilities at
 * that moment, and not when the module loads. Whether a panel is offered, whether it is locked and
 * whether it needs the administrator are separate questions, and a panel can be offered and locked
 * at once.
 */
import { modelFamily1, modelFamily4 } from '@/shared/robot/robot-models'
import type { Panel, Section } from '@/shell/panels/panels'
import { state } from '@/store'
import { isAutomatic } from '@/store/getters'
import { has } from '@/store/has'
import { t } from '@/texts'

/**
 * `as const` keeps each `value` as a literal, and the type of a panel's `section` is made from
 * these. A section added here is at once open to panels, and a misspelt one in a panel does not
 * compile.
 */
export const sections = [
  { value: 'Preferences', caption: 'Preferences' },
  { value: 'Password', caption: 'Password' },
  { value: 'System', caption: 'System' },
  { value: 'Security', caption: 'Security' },
] as const satisfies Section[]

export interface SettingsPanel extends Panel {
  /** "Authority" has no title: its panels open by address. */
  section: (typeof sections)[number]['value'] | 'Authority'
  /** What the search finds it by, besides its caption. */
  searchTitles?(): string[]
  /** The teaching methods that the box allows are not set while unknown. */
  isOffered?(teachingMethods?: readonly string[]): boolean
  /**
   * Either true or left out. A panel without it is not locked by `isLocked`, whatever the mode.
   */
  isLockedInAutomatic?: true
}

/** A panel that automatic mode locks is locked also while the mode is unknown. */
export function isLocked({ isLockedInAutomatic }: SettingsPanel) {
  const { isLinkMode, isLocalMode } = state.data
  // Local mode lifts only the second half: with `isLinkMode` and `isLocalMode` both on, a marked
  // panel is open unless `isAutomatic` holds. `!!` turns a flag that was left out into false.
  return !!isLockedInAutomatic && (isAutomatic.value || (isLinkMode && !isLocalMode))
}

/**
 * Goes by the section alone, so a panel that is moved into or out of these two sections changes
 * its answer without any flag of its own.
 */
export const needsAdmin = ({ section }: SettingsPanel) =>
  section === 'Security' || section === 'Authority'

export const panels: SettingsPanel[] = [
  {
    value: 'Basics',
    section: 'Preferences',
    caption: 'Basics',
    icon: 'control-box',
    // A dynamic import, as with each panel here: the component's code is loaded when the function
    // is first called, and the loaded module serves later calls.
    component: () => import('./preferences/Basics.vue'),
  },
  {
    value: 'Language',
    section: 'Preferences',
    caption: 'Language',
    icon: 'globe',
    // Depends on where the program runs and not on what the backend can do.
    isOffered: () => state.data.projectEnv === 'prodBrowser',
    isLockedInAutomatic: true,
    component: () => import('./preferences/Language.vue'),
  },
  {
    value: 'Date',
    section: 'Preferences',
    caption: 'Date',
    icon: 'calendar',
    // `has` is read within the function, so the answer follows a backend version that becomes
    // known or changes after this module has loaded. Read outside, it would be fixed at loading.
    isOffered: () => has.controllerClock,
    component: () => import('./date/DateTime.vue'),
  },
  {
    value: 'Unit',
    section: 'Preferences',
    caption: 'Unit',
    icon: 'frame',
    component: () => import('./preferences/Units.vue'),
  },
  {
    value: 'Themes',
    section: 'Preferences',
    caption: 'Themes',
    icon: 'grid',
    component: () => import('./preferences/Themes.vue'),
  },
  {
    value: 'Program',
    section: 'Preferences',
    caption: 'setting.Program',
    icon: 'program',
    isLockedInAutomatic: true,
    component: () => import('./preferences/ProgramSetting.vue'),
  },
  {
    value: 'Robot',
    section: 'Preferences',
    caption: 'Robot',
    icon: 'robot-arm',
    // A function, so that `t` is called when the titles are wanted and not once at loading, when
    // another language may have been in force.
    searchTitles: () => [t('Constrained HandGuide')],
    isOffered: () => has.robotPreferences,
    component: () => import('./preferences/RobotSetting.vue'),
  },
  {
    value: 'Navigation Bar',
    section: 'Preferences',
    caption: 'Navigation Bar',
    icon: 'speed',
    searchTitles: () => [t('Running Speed')],
    isOffered: () => has.runScreenPreference,
    isLockedInAutomatic: true,
    component: () => import('./preferences/NavigationBar.vue'),
  },
  {
    value: 'Keyboard',
    section: 'Preferences',
    caption: 'Keyboard',
    icon: 'keyboard',
    isOffered: () => has.keyboardPosition,
    isLockedInAutomatic: true,
    component: () => import('./preferences/KeyboardPosition.vue'),
  },
  {
    value: 'Controller',
    section: 'Preferences',
    caption: 'Controller ',
    icon: 'power',
    searchTitles: () => [t('Boot Configure')],
    isLockedInAutomatic: true,
    component: () => import('./preferences/Controller.vue'),
  },
  {
    value: 'TeachPendant',
    section: 'Preferences',
    caption: 'Teach Pendant',
    icon: 'teach-pendant',
    // Undefined means that the methods are not known yet, and the panel is offered meanwhile. Once
    // they are known, ['korvane', 'vistrel'] keeps it, while ['vistrel'] and ['korvane', 'other']
    // take it away.
    isOffered: (methods) => !methods || (methods.length > 1 && methods.includes('vistrel')),
    component: () => import('./teaching/TeachPendant.vue'),
  },

  {
    value: 'Admin',
    section: 'Password',
    caption: 'Admin',
    icon: 'user',
    // Admin, Mode and Safety share this component; `type` in the props is what tells it which
    // password is meant, so each of them has to pass its own.
    component: () => import('./passwords/SystemPassword.vue'),
    props: { type: 'SettingPwd_AdminPwd' },
  },
  {
    value: 'Mode',
    section: 'Password',
    caption: 'Operational Mode',
    icon: 'manual',
    searchTitles: () => [t('Operational Mode Password')],
    component: () => import('./passwords/SystemPassword.vue'),
    props: { type: 'SettingPwd_OpModePwd' },
  },
  {
    value: 'Safety',
    section: 'Password',
    caption: 'Safety',
    icon: 'shield',
    searchTitles: () => [t('Safety Password')],
    component: () => import('./passwords/SystemPassword.vue'),
    props: { type: 'SettingPwd_SafetyPwd' },
  },
  {
    value: 'AccessControl',
    section: 'Password',
    caption: 'Access Control',
    icon: 'tablet',
    isOffered: () => has.accessControl,
    component: () => import('./passwords/AccessControl.vue'),
  },

  {
    value: 'Plugin',
    section: 'System',
    caption: 'Plugin',
    icon: 'package',
    isOffered: () => has.pluginList,
    isLockedInAutomatic: true,
    component: () => import('./plugins/Plugins.vue'),
  },
  {
    value: 'Network',
    section: 'System',
    caption: 'Network Port',
    icon: 'network',
    searchTitles: () => [t('Network Port') + t('Detailed Settings')],
    isLockedInAutomatic: true,
    component: () => import('./network/NetworkSetting.vue'),
  },
  {
    value: 'Wifi',
    section: 'System',
    caption: 'Wifi',
    icon: 'wifi',
    // Goes by the robot's model and not by the backend: belonging to either family is enough. The
    // model is read from the store at each call, so the answer changes with it.
    isOffered: () => [...modelFamily1, ...modelFamily4].includes(state.data.robotModelType),
    isLockedInAutomatic: true,
    component: () => import('./network/Wifi.vue'),
  },
  {
    value: 'File upload',
    section: 'System',
    caption: 'File upload',
    icon: 'export',
    isLockedInAutomatic: true,
    component: () => import('./upload/Upload.vue'),
  },
  {
    value: 'Update',
    section: 'System',
    caption: 'setting.Update',
    icon: 'refresh',
    searchTitles: () => [`${t('Update robot software')}、${t('Description')}`],
    isLockedInAutomatic: true,
    component: () => import('./update/Update.vue'),
  },
  {
    value: 'UDisk Import',
    section: 'System',
    caption: 'UDisk Import',
    icon: 'usb',
    isLockedInAutomatic: true,
    component: () => import('./usb/UsbImport.vue'),
  },
  {
    value: 'Clean Up',
    section: 'System',
    caption: 'Clean Up',
    icon: 'trash',
    searchTitles: () => [t('Software Junk')],
    isLockedInAutomatic: true,
    component: () => import('./clean-up/CleanUp.vue'),
  },

  {
    value: 'Reset',
    section: 'Security',
    caption: 'Reset',
    icon: 'undo',
    searchTitles: () => [t('Reset')],
    // Being in Security, this panel needs the administrator by `needsAdmin`, but automatic mode
    // does not lock it, as it has no `isLockedInAutomatic`.
    isOffered: () => has.factoryReset,
    component: () => import('./clean-up/Reset.vue'),
  },

  {
    value: 'Group',
    section: 'Authority',
    caption: 'Group',
    // The panels of Authority have no `isOffered` and no lock. The one condition that this module
    // sets for them is `needsAdmin`, which they meet through their section.
    component: () => import('./accounts/Group.vue'),
  },
  {
    value: 'Users',
    section: 'Authority',
    caption: 'User management',
    component: () => import('./accounts/Users.vue'),
  },
  {
    value: 'Advanced',
    section: 'Authority',
    caption: 'Advanced',
    component: () => import('./accounts/Advanced.vue'),
  },
  {
    value: 'Profile',
    section: 'Authority',
    caption: 'Profile',
    component: () => import('./accounts/Profile.vue'),
  },
]
