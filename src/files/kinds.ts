import { t } from '@/texts'

/** What the box lists, and what its files are called. */
export interface FileKind {
  /** As the box calls it. */
  type: string
  ending: string
  caption(): string
  /** In automatic mode nothing is renamed or downloaded. */
  isGuarded?: boolean
}

export const kinds = {
  all: { type: 'ALL', ending: '', caption: () => `${t('all')}(*)`, isGuarded: true },
  program: {
    type: 'PROGRAM',
    ending: '.pro',
    caption: () => `${t('program')}(*.pro)`,
    isGuarded: true,
  },
  installation: {
    type: 'INSTALLATION',
    ending: '.ins',
    caption: () => `${t('installation configuration file')}(*.ins)`,
    isGuarded: true,
  },
  script: { type: 'SCRIPT', ending: '.lua', caption: () => `${t('script')}(*.lua)` },
  oem: { type: 'OEM', ending: '.oem', caption: () => 'oem(*.oem)' },
  driver: { type: 'DRIVER', ending: '.cam', caption: () => 'cam(*.cam)' },
} satisfies Record<string, FileKind>
