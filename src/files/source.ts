import { ask, tell } from '@/kit/ask'
import { untilEndOf } from '@/kit/owner'
import type { FileRef } from '@/program/session'
import { $service } from '@/link/api/service'
import { fileApi } from '@/shared/paths'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import type { FileKind } from './kinds'

/** Whether a file suits this machine: it may have been made for another arm or another plug-in. */
export async function suitsMachine(
  { name, path }: FileRef,
  { type }: FileKind,
  signal?: AbortSignal,
) {
  if (!has.fileAttributes) return true
  const request = { name, path, type, loadType: 'mainPro' } as const
  const life = untilEndOf('editing')
  const file = await $service(fileApi.fileAttr, 'post', request).catch(() => undefined)
  signal?.throwIfAborted()
  life.throwIfAborted() // or the file of that name would be opened in another box, or in a linked arm's
  if (!file) return true // unknown, not unsuitable

  const isSkill = state.data.customizationSystemMode === 'skill'
  if (isSkill && has.fileAttributesOfPlugins && !file.isWelderPlugin) {
    void tell(
      t(
        "This program doesn't match the loaded SkillPlugin. Please choose another program or load the matching SkillPlugin and try again. ",
      ),
      { title: t("Can't Open Program") },
    )
    return false
  }

  const armAt = (place: number) =>
    state.ipConnect.robotInfoList.find(({ index }) => index === place)
  const maker = armAt(file.fileRecordRobotIndex)
  const arm = armAt(file.currentRobotIndex)
  if (maker === arm || !maker || !arm) return true
  const answer = await ask({
    owner: 'editing',
    title: t('Warning'),
    type: 'warning',
    text: t(
      '%1 was created by Robot %2. Opening with Robot %3 may cause runtime exceptions or safety risks.',
      name,
      maker.aliasName,
      arm.aliasName,
    ),
    buttons: { cancel: t('Cancel'), go: t('Continue Anyway') },
  })
  return answer === 'go'
}
