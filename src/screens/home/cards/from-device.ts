import { tell } from '@/kit/ask'
import { chooseFile } from '@/files/choose-file'
import { kinds } from '@/files/kinds'
import { saveUnsaved } from '@/files/open-and-save'
import { installation } from '@/program/installation'
import { program } from '@/program/session'
import { endingOf } from '@/shared/formats/file-names'
import { t } from '@/texts'

async function chooseKind(kind: 'program' | 'installation') {
  if (!(await saveUnsaved(kind))) return
  const file = await chooseFile()
  if (!file || endingOf(file.name) === kinds[kind].ending) return file
  await tell(t('File type mismatch.'))
}

export async function openProgramOfDevice() {
  const file = await chooseKind('program')
  if (file) await program().upload(file)
}

export async function openInstallationOfDevice() {
  const file = await chooseKind('installation')
  if (file && (await installation.upload(file)))
    await tell(t('The file has been loaded'), { type: 'success' })
}
