import { openDialog } from '../dialogs/open'
import { lateDialog } from '../fetch-ahead'

const PasswordDialog = lateDialog(() => import('./PasswordDialog.vue'))

export interface PasswordQuestion {
  title: string
  /** What it is wanted for. */
  text?: string
  label?: string
  /** Asks the control box. A failure is shown by whoever asked. */
  verify(password: string): Promise<boolean>
  unlock?: string
}

/** True once the right password was typed. It is kept nowhere. The signal takes the question away. */
export const askPassword = async (question: PasswordQuestion, signal?: AbortSignal) =>
  (await openDialog<boolean>(PasswordDialog, question, { signal })) === true
