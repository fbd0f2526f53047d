import { toast } from '@/kit/toast'
import { renewVariables } from '@/link/connection/variables'
import { mayReplaceInstallation } from '@/link/installation/current'
import { isSamePath } from '@/shared/formats/file-names'
import type { ProgramBaseInfo } from '@/shared/wire/programs'
import { state } from '@/store'
import { t } from '@/texts'

/** The box has opened another file by itself, and it is shown from now on. */
export const tellOpened = (file: string) =>
  void toast(t("The control box has opened '%1'.", file), 'warning', 10_000)

/** `before`: the one that was shown. Without it the page has just connected, and this is no change. */
export function tellOpenedProgram(name: string, before: string) {
  void mayReplaceInstallation(Promise.resolve()) // another one may have come along
  renewVariables()
  if (before) tellOpened(`${name}.pro`)
}

/** Whether the tree of the box is that which the page names. */
export function isNamedTree({ name, programRelativePath }: ProgramBaseInfo) {
  const { programFileName, programRelativePath: path } = state.newProgramTree
  return name === programFileName && isSamePath(programRelativePath, path)
}
