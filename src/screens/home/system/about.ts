import { shallowRef } from 'vue'
import { $service } from '@/link/api/service'
import { buildTimestamp } from '@/shared/versions/build'
import { versionApi } from '@/shared/paths'
import { formatDate } from '@/shared/formats/times'
import type { ReplyOf } from '@/shared/wire/api'
import { state } from '@/store'
import { webConfig } from '@/store/web-config'
import { t } from '@/texts'

/** Those of the last look stay until the box has answered again. */
const versions = shallowRef<Partial<ReplyOf<'get', '/api/dashboard/version'>>>({})

export async function readVersions() {
  versions.value = await $service(versionApi.versions, 'get')
}

/** What there is to say about the software; what nobody knows is left out. */
export function aboutLines() {
  const { zolm = '', sdk = '', robotOps, oem, buildTime } = versions.value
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
