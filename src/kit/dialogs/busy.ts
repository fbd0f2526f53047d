import { openDialog } from './open'
import StandardDialog from './StandardDialog.vue'

/** Covers the screen with a box that nothing closes, until the work has ended. Gives what that gives. */
export async function whileBusy<Result>(
  work: Promise<Result>,
  texts: { title: string; text?: string },
) {
  const life = new AbortController()
  void openDialog(StandardDialog, { ...texts, type: 'loading', canClose: false }, life)
  try {
    return await work
  } finally {
    life.abort()
  }
}
