import type { IconName } from '@/kit/icons'
import type { TextKey } from '@/texts/rows'
import type { ScreenName } from '../navigation/go'

export type ModeCommand = 'Local' | 'Manual' | 'Auto' | 'Link'

export interface ModeFlags {
  readonly isAuto: boolean
  readonly isLinkMode: boolean
  /** No password for the modes exists: the arm may only be moved by hand, or by another machine. */
  readonly isLocalMode: boolean
}

interface Mode {
  command: ModeCommand
  label: TextKey
  icon: IconName
  isActive(now: ModeFlags): boolean
  canChoose(now: ModeFlags): boolean
}

export const localModes: Mode[] = [
  {
    command: 'Local',
    label: 'Manual Mode (Restricted)',
    icon: 'manual-restricted',
    isActive: ({ isLocalMode, isLinkMode }) => isLocalMode && !isLinkMode,
    canChoose: ({ isLocalMode, isLinkMode }) => isLocalMode && isLinkMode,
  },
  {
    command: 'Manual',
    label: 'Manual Mode',
    icon: 'manual',
    isActive: ({ isAuto, isLinkMode }) => !isAuto && !isLinkMode,
    canChoose: ({ isAuto, isLinkMode, isLocalMode }) => isAuto && !isLinkMode && !isLocalMode,
  },
  {
    command: 'Auto',
    label: 'Auto Mode',
    icon: 'auto',
    isActive: ({ isAuto, isLinkMode, isLocalMode }) => isAuto && !isLinkMode && !isLocalMode,
    canChoose: ({ isAuto, isLinkMode, isLocalMode }) => !isLocalMode && (isLinkMode || !isAuto),
  },
]

export const remoteModes: Mode[] = [
  {
    command: 'Link',
    label: 'Linkage Mode',
    icon: 'link',
    isActive: ({ isLinkMode }) => isLinkMode,
    canChoose: ({ isAuto, isLinkMode, isLocalMode }) => !isLinkMode && (isAuto || isLocalMode),
  },
]

/** Screens that would move a linked arm, or change what it does: another machine commands it. */
export const NOT_LINKED: ScreenName[] = ['Installation', 'Program', 'Move']

/** The one that the status bar names. Until it is known, the most careful one. */
export function currentMode(now: ModeFlags, isKnown: boolean) {
  const [restricted, manual, auto] = localModes
  const [link] = remoteModes
  if (now.isLinkMode) return link
  if (now.isLocalMode || !isKnown) return restricted
  return now.isAuto ? auto : manual
}
