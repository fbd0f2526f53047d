import { t } from '@/texts'
import { ask, tell } from '../ask'

/** A recording in the controller has reached its time limit; it lies in `folder`. */
export const tellRecordingEnd = (folder: string) =>
  ask({
    title: t('Recording Time Limit Reached'),
    text: t('Recording data will be saved to <%1>.', folder),
    buttons: { ok: t('Confirm') },
  })

/**
 * The app store starts or updates, and can't be used until then. Over a dialog the button only goes back to that;
 * otherwise it leads home, which is the caller's part. The signal takes the notice away.
 */
export const tellUpgrade = (
  text: string,
  { isOnDialog = false, signal }: { isOnDialog?: boolean; signal?: AbortSignal } = {},
) =>
  ask({
    text,
    type: 'loading',
    buttons: { back: isOnDialog ? t('Cancel') : t('Back') },
    order: 'replace',
    signal,
  })

/** Nothing is renamed from or to an empty name. */
export function twoNamesCheck(newName: string | undefined, oldName: string | undefined) {
  if (!newName) void tell(t('The new name cannot be empty.'))
  else if (!oldName) void tell(t('The old name cannot be empty.'))
  return !!newName && !!oldName
}
