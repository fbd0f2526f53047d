import { tell } from '@/kit/ask'
import { installation } from '@/program/installation'
import { program } from '@/program/session'
import { endingOf } from '@/shared/formats/file-names'
import { hasHost } from '@/store/getters'
import { t } from '@/texts'
import { chooseFile } from './choose-file'
import { kinds } from './kinds'
import { saveUnsaved } from './open-and-save'

type Kind = 'program' | 'installation'

/** A file of another kind is refused. */
export async function chooseOfDevice(kind: Kind | 'script') {
  const { ending } = kinds[kind]
  // A tablet's picker knows no such endings, and would offer nothing.
  const file = await chooseFile(hasHost.value ? '' : ending, 'program')
  if (!file || endingOf(file.name) === ending) return file
  await tell(t('File type mismatch.'))
}

// A file of this device takes the place of the open one. Both give whether it did.

async function chooseKind(kind: Kind, save?: () => Promise<boolean>) {
  if (await saveUnsaved(kind, save)) return chooseOfDevice(kind)
}

/** `save`: see `saveUnsaved`. */
export async function openProgramOfDevice(save?: () => Promise<boolean>) {
  const file = await chooseKind('program', save)
  return !!file && program().upload(file)
}

/** `save` is that of `saveUnsaved`. */
export async function openInstallationOfDevice(save?: () => Promise<boolean>) {
  const file = await chooseKind('installation', save)
  if (!file || !(await installation.upload(file))) return false
  void tell(t('The file has been loaded'), { type: 'success' })
  return true
}
