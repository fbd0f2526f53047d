/*
 * Asks up to two questions and then sends the chosen power operation. Unsaved work in the program
 * or the installation brings a warning first, and anything but its Confirm ends the matter.
 */
import { ask } from '@/kit/ask'
import { executeOperation } from '@/link/power/power-operation'
import { installation } from '@/program/installation'
import { program } from '@/program/session'
import { state } from '@/store'
import { t } from '@/texts'

/** Turns the control box off or, where it can do that, restarts it. */
export async function shutDown() {
  if ((program().isUnsaved || installation.isUnsaved) && !(await mayLose())) return
  const canRestart = state.data.uniqueFunction.isRebootSupport
  // Spreading `false` adds no key, so a box that can't restart gets just Cancel and Shutdown, in
  // step with the text above them.
  const answer = await ask<string>({
    title: t('Shutdown'),
    type: 'warning',
    text: t(
      canRestart
        ? 'Are you sure to restart/shutdown? Existing programs and configurations will not be saved.'
        : 'Are you sure to shutdown? Existing programs and configurations will not be saved.',
    ),
    buttons: {
      cancel: t('Cancel'),
      ...(canRestart && { restart: t('Restart') }),
      shutdown: t('shutdown'),
    },
    canClose: false,
  })
  // Cancel matches neither comparison, so nothing is sent.
  if (answer === 'restart') await executeOperation('systemRestart')
  if (answer === 'shutdown') await executeOperation('shutdown')
}

const mayLose = async () =>
  (await ask({
    title: t('Warning'),
    type: 'error',
    text: t('Program file or configure file is not saved, whether to continue.'),
    buttons: { cancel: t('Cancel'), confirm: t('Confirm') },
  })) === 'confirm'
