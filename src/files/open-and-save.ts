import { ask, type Question } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { hasSoleUse } from '@/link/connection/sole-use'
import { installation } from '@/program/installation'
import { program, type FileRef } from '@/program/session'
import { isUnconfirmed } from '@/store/getters'
import { t } from '@/texts'
import { kinds, type FileKind } from './kinds'
import { openFiles } from './open'
import { saveAs } from './save-as'
import { suitsMachine } from './source'

// The open program and the open installation, by way of the file manager. All give whether it was done.

export const openProgram = () => open(kinds.program, (file) => program().open(file))
export const openInstallation = () => open(kinds.installation, installation.open)

const open = async (kind: FileKind, load: (file: FileRef) => Promise<boolean>) =>
  !!(await openFiles({
    kind,
    wants: 'file',
    use: async (file, _entry, signal) => (await suitsMachine(file, kind, signal)) && load(file),
  }))

/** `isLast`: a new program comes right after, so that the box need not load this one again. */
export const saveProgramAs = async (isLast = false) => {
  const save = (file: FileRef) => program().save(file, isLast)
  return !!(await saveAs(kinds.program, program().file.name, save))
}
/** A new program is named first. */
export const saveProgram = (isLast = false) =>
  program().hasFile ? program().save(undefined, isLast) : saveProgramAs(isLast)
export const saveInstallationAs = async () =>
  !!(await saveAs(kinds.installation, installation.file.name, installation.save))

/** For a Save that asks nothing. */
export const tellUnconfirmed = () =>
  isUnconfirmed.value && toast(t('Edits that are not confirmed will not be saved.'), 'warning')

const changed = {
  program: () => ({
    session: program(),
    isSaved: !program().isUnsaved,
    title: t('Info'),
    text: (name: string) =>
      t("The program '%1' has been modified.", name) +
      (isUnconfirmed.value ? `\n${t('Edits that are not confirmed will not be saved.')}` : ''),
    answers: { discard: t('Discard changes'), save: t('Save changes') },
    save: () => saveProgramAs(),
  }),
  installation: () => ({
    session: installation,
    isSaved: !installation.isUnsaved && hasSoleUse(),
    title: t('Save Changes'),
    text: (name: string) =>
      installation.isUnsaved
        ? t("The installation '%1' has been modified.", name)
        : t(
            "Perhaps another tablet was at work here, and the installation '%1' has been modified.",
            name,
          ),
    answers: { discard: t('Discard'), save: t('Save') },
    save: saveInstallationAs,
  }),
}

/**
 * Before another program or installation takes the place of the open one. False: it stays. `save` is for screens
 * that don't ask for a name.
 */
export async function saveUnsaved(
  what: keyof typeof changed,
  save = changed[what]().save,
  {
    reason = '',
    ...look
  }: { reason?: string } & Pick<Question, 'isModal' | 'order' | 'signal'> = {},
) {
  const { session, isSaved, title, text, answers } = changed[what]()
  if (isSaved) return true
  const answer = await ask({
    owner: what,
    title,
    type: 'info',
    text: [
      ...(reason ? [reason] : []),
      text(session.file.name + kinds[what].ending),
      t('Do you want to save your changes?'),
    ].join('\n'),
    buttons: { cancel: t('Cancel'), ...answers },
    canClose: false,
    ...look,
  })
  return answer === 'save' ? save() : answer === 'discard'
}
