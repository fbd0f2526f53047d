import { openDialog } from './open'
import StandardDialog from './StandardDialog.vue'

/** Covers the screen with a box until the work has ended, and gives what that gives. Only with `canClose` can it be closed. */
export async function whileBusy<Result>(
  work: Promise<Result>,
  look: { title: string; text?: string; canClose?: boolean },
) {
  const life = new AbortController()
  void openDialog(StandardDialog, { canClose: false, ...look, type: 'loading' }, life)
  try {
    return await work
  } finally {
    life.abort()
  }
}
