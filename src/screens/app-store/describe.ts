/*
 * Turns a plug-in's record into the texts and tones of its card, its catalogue entry and its
 * drawer. The functions only read the record and keep no state, so they can be called at each
 * rendering. Where several conditions hold at once, the order of the tests decides which one is
 * told. Missing values become placeholders or are left out of the line.
 */
import type { Fact } from '@/kit/layout/facts'
import type { Tone } from '@/kit/look'
import { formatDate, formatDateTime } from '@/shared/formats/times'
import { InstallState, Mishap, type AppStoreRecord } from '@/shared/wire/app-store'
import { PORTS } from '@/shared/wire/ports'
import { t } from '@/texts'

const { NONE, INSTALLING, INSTALLED } = InstallState
const NOTHING = ' - - '

interface Status {
  text: string
  tone?: Tone
}

/** With `host` the icon is a path on that box. One without its slash could name another host: "@host/x". */
export function iconAddress(icon: unknown, host?: string) {
  if (typeof icon !== 'string' || !icon) return undefined
  if (!host) return icon
  // The slash ends the host and port, so whatever follows can only be a path.
  return icon.startsWith('/') ? `http://${host}:${PORTS.plugInIcons}${icon}` : undefined
}

/** An installation has come some way, which a ring shows. */
export const isUnderWay = ({ isInstalled, percentage = 0 }: AppStoreRecord) =>
  isInstalled === INSTALLING && percentage > 0 && percentage < 100

/**
 * A time of 0 counts as missing, like undefined.
 */
export const dayOf = (time?: number) => (time ? formatDate(new Date(time)) : '--')
const timeOf = (time?: number) => (time ? formatDateTime(time) : '--')
/**
 * The size may be a numeric text: '12' gives 12MB. Zero, an empty text and a missing size give
 * undefined, which each caller replaces or drops.
 */
const sizeOf = ({ size }: AppStoreRecord) => (Number(size) > 0 ? `${size}MB` : undefined)

/** The last line of an installed plug-in's card. */
export function cardStatus({
  isInstalled,
  runStatus,
  isRestart,
  IsReinstall,
}: AppStoreRecord): Status | undefined {
  const tone = isRestart === 1 ? 'warning' : undefined
  // Running comes first and hides a restart that is due.
  if (runStatus === 1) return { text: t('app.Running'), tone: 'success' }
  // A stopped plug-in that also waits for a restart is told as stopped, but in the warning tone.
  if (isInstalled === INSTALLED && runStatus === 0) return { text: t('app.Stopped'), tone }
  // Reached only when `runStatus` is neither 1 nor 0, as both have returned above.
  if (isInstalled === INSTALLED && isRestart === 1)
    return { text: t('app.The new version will take effect after restart'), tone }
  if (IsReinstall === Mishap.INSTALLATION_FAILED)
    return { text: t('app.Installation failed'), tone: 'error' }
}

/** What the catalogue's card offers. */
export function catalogueLabel({ isInstalled, isUpdate }: AppStoreRecord): Status | undefined {
  if (isInstalled === NONE) return { text: t('app.Install'), tone: 'accent' }
  // While it is being installed the card offers nothing.
  if (isInstalled !== INSTALLED) return undefined
  return isUpdate === 1 ? { text: t('app.Update'), tone: 'info' } : { text: t('app.Installed') }
}

export const catalogueLine = ({ version, updateTime, authorName }: AppStoreRecord) =>
  [
    `${t('app.Recently Updated')}: ${version ?? ''}`,
    dayOf(updateTime),
    `${t('app.Developer:')} ${authorName ?? NOTHING}`,
  ].join(' | ')

export function updateLine(app: AppStoreRecord) {
  // A missing version or size leaves no empty place between the bars: version 1.2 without size or
  // time gives "1.2 | --".
  const facts = [app.newVersion, sizeOf(app), timeOf(app.updateTime)].filter(Boolean)
  return `${t('app.Latest version')} ${facts.join(' | ')}`
}

/** The drawer's line under the name. `replaced` is shown struck through. */
export function versionLine({ version, newVersion, isUpdate, isInstalled }: AppStoreRecord) {
  // From 1.0 to 1.2 the line names 1.2 and strikes out 1.0. If both are equal, the lines below
  // decide.
  if (isUpdate === 1 && version && newVersion && version !== newVersion)
    return { text: `${t('app.Update Version')}: ${newVersion}`, replaced: version }
  if (version && isInstalled === NONE) return { text: `${t('app.Latest version')}: ${version}` }
  if (version && isInstalled === INSTALLING)
    return { text: `${t('app.Install version')}: ${version}` }
  // Without the first test, two missing versions would be equal and be marked as the latest.
  const latest = version && version === newVersion ? `（${t('app.Latest')}）` : ''
  return { text: `${t('app.Current Version')}: ${version ?? ''}${latest}` }
}

export function ageOf(time: number, now: number) {
  // Each unit is rounded down: 90 minutes are 1 hour, and 1500 minutes are 25 hours, thus 1 day.
  // Less than a minute, or a time later than `now`, gives "Now".
  const minutes = Math.floor((now - time) / 60_000)
  const hours = Math.floor(minutes / 60)
  if (hours >= 24) return `${Math.floor(hours / 24)}${t('app.d ago')}`
  if (hours >= 1) return `${hours}${t('app.h ago')}`
  return minutes >= 1 ? `${minutes}${t('app.m ago')}` : t('app.Now')
}

function stateOf(app: AppStoreRecord): Status | undefined {
  // An installation at 0 or 100 percent isn't under way and falls through to the tests below.
  if (isUnderWay(app)) return { text: t('app.InstallingStatus') }
  if (app.runStatus === 1) return { text: t('app.Running'), tone: 'success' }
  if (app.isInstalled === INSTALLED)
    return { text: t(app.status === 1 ? 'app.Is enabled' : 'app.Is disabled') }
  if (app.IsReinstall === Mishap.INSTALLATION_FAILED)
    return { text: t('app.Installation failed'), tone: 'error' }
}

/** What the drawer lists above the tags, and below them. */
export function factsOf(app: AppStoreRecord): [Fact[], Fact[]] {
  const state = stateOf(app)
  // Both words can apply: a plug-in that isn't installed because its installation failed shows the
  // two joined by a dot. If neither does, the placeholder stands.
  const words = [app.isInstalled === NONE && t('app.Uninstalled'), state?.text].filter(Boolean)
  return [
    [
      { caption: t('app.Status'), value: words.join(' · ') || NOTHING, tone: state?.tone },
      { caption: t('Description'), value: app.description || NOTHING },
    ],
    [
      { caption: t('app.Size'), value: sizeOf(app) ?? NOTHING },
      { caption: t('app.Developer'), value: app.authorName || NOTHING },
      { caption: t('app.Release Date'), value: timeOf(app.updateTime) },
      { caption: t('app.Website'), value: app.url || NOTHING },
    ],
  ]
}
