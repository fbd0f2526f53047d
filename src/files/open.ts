import { defineAsyncComponent } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import type { FileTask } from './task'

const FileDialog = defineAsyncComponent(() => import('./FileDialog.vue'))

/** Opens the file manager for a task, and gives what came of it; nothing when the operator gave up. */
export const openFiles = <Result>(task: FileTask<Result>) =>
  openDialog<Result>(FileDialog, { task }, { owner: task.owner ?? 'editing' })
