import { shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { updateApi } from '@/shared/paths'
import { t } from '@/texts'

/** The file for which the box and the operator are being asked. Meanwhile no other one is brought. */
export const nameInQuestion = shallowRef<string>()

/** Before a file is brought into the box: asks the operator if it has one of that name. */
export async function mayOverwrite(name: string, signal: AbortSignal) {
  nameInQuestion.value = name
  return isFree(name, signal).finally(() => (nameInQuestion.value = undefined))
}

async function isFree(name: string, signal: AbortSignal) {
  const { status } = await $service(updateApi.fileExists, 'post', { name }, { signal })
  if (!status) return true
  const answer = await ask({
    title: t('Prompt'),
    type: 'info',
    text: t('The file already exists. Do you want to overwrite the source file?'),
    buttons: { cancel: t('Cancel'), overwrite: t('Continue') },
    signal,
  })
  return answer === 'overwrite'
}
