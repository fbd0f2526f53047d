/*
 * Tells the operator that a log package has been exported and ejects the USB drive if that is the
 * answer.
 */
import { ask } from '@/kit/ask'
import { ejectDrive } from '@/link/transfer/usb'
import type { UsbDriveEntry } from '@/shared/robot/machine'
import { t } from '@/texts'
import { singleDialog } from './single-dialog'

/**
 * Shared by all calls, so a newer export takes the place of a notice that is still open.
 */
const dialog = singleDialog()

/** The log package with this name lies on this USB drive. */
export async function tellExport(name: string, drive?: UsbDriveEntry) {
  const answer = await dialog.show((signal) =>
    ask({
      owner: 'box',
      type: 'success',
      text: t('Successfully exported log package file %1 to USB drive', name),
      buttons: { go: t('Continue'), eject: t('Eject USB drive') },
      canClose: false,
      signal,
    }),
  )
  if (answer === 'eject') await ejectDrive(undefined, drive)
}
