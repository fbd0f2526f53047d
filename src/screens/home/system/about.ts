/*
 * Builds the lines that describe the software, from the versions the caller passes, the store and
 * the web configuration. A line whose value is missing turns out falsy, and the filter at the end
 * drops it; the rest keep the order of the array.
 */
import { buildTimestamp } from '@/shared/versions/build'
import type { versionApi } from '@/shared/paths'
import { formatDate } from '@/shared/formats/times'
import type { ReplyOf } from '@/shared/wire/api'
import { state } from '@/store'
import { webConfig } from '@/store/web-config'
import { t } from '@/texts'

type Versions = ReplyOf<'get', typeof versionApi.versions>

/** What there is to say about the software; what nobody knows is left out. */
export function aboutLines(versions: Partial<Versions> = {}) {
  // These two default to '' because their lines are shown in any case and would otherwise read
  // "undefined".
  const { zolm = '', sdk = '', robotOps, oem, buildTime } = versions
  const { padDeviceInfo, projectEnv, customizationData } = state.data
  const { copyright, makerSite } = webConfig()
  const built = formatDate(new Date(buildTimestamp), 'yyyy/MM/dd HH:mm:ss')
  const year = new Date(buildTime || buildTimestamp).getFullYear()
  return [
    padDeviceInfo.versionName && `${t('App Version:')} ${padDeviceInfo.versionName}`,
    `${t('Control Version:')} ${zolm}`,
    `${t('SDK Interface Version:')} ${sdk}`,
    robotOps && t('OPS Version: %1', robotOps),
    oem && `${t('OEM Version:')} ${oem}`,
    `${projectEnv === 'Android' ? 'App' : 'Web'} ${t('Build On ')}${built}`,
    buildTime && `${t('Control Build On ')}${buildTime}`,
    copyright?.replace('%1', String(year)),
    !customizationData.hideLogo && makerSite,
  ].filter((line): line is string => !!line)
}
