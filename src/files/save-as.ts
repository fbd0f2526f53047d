import { ask } from '@/kit/ask'
import { $service } from '@/link/api/service'
import type { FileRef } from '@/program/session'
import { cutEnding } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import { t } from '@/texts'
import type { FileKind } from './kinds'
import { openFiles } from './open'

/** Lets the operator name a file, has it saved there, and gives where that is. */
export const saveAs = (
  kind: FileKind,
  name: string,
  save: (file: FileRef) => Promise<boolean | undefined>,
) =>
  openFiles<FileRef>({
    kind,
    owner: 'program', // or the name would be given to the next one
    wants: 'name',
    name,
    async use(typed, _entry, signal) {
      // The box adds the ending of the kind; another dot belongs to the name.
      const file = { ...typed, name: cutEnding(typed.name, kind.ending) }
      const { name: fileName, path } = file
      const sought = { fileName, fileType: kind.type, path }
      const exists = (await $service(fileApi.isExistFile, 'post', sought)) === 1
      signal?.throwIfAborted()
      return (!exists || (await mayReplace(fileName, kind))) && (await save(file)) && file
    },
  })

export async function mayReplace(fileName: string, kind: FileKind) {
  const answer = await ask({
    owner: 'program',
    title: `${t('Save')}: ${kind.caption()}`,
    type: 'warning',
    text: `${fileName}${kind.ending}${t(' already exists.')}\n${t('Do you want to replace it ？')}`,
    buttons: { cancel: t('Cancel'), ok: t('OK') },
  })
  return answer === 'ok'
}
