/*
 * Keeps what is typed into a password form, decides when it can be saved and sends the change to
 * the box. A mismatch ends `save` before any request goes out.
 */
import { computed, reactive, shallowRef } from 'vue'
import { tell } from '@/kit/ask'
import { useLoaded } from '@/kit/loaded'
import { hasPassword } from '@/link/api/passwords'
import { $service } from '@/link/api/service'
import { passwordApi } from '@/shared/paths'
import type { PasswordType } from '@/shared/wire/shell'
import { t, tr } from '@/texts'

const EMPTY = { current: '', fresh: '', repeated: '' }

/** The form that sets one of the box's passwords. What is typed lives nowhere else. */
export function usePasswordChange(type: PasswordType) {
  const exists = useLoaded((signal) => hasPassword(type, undefined, { signal }))
  const typed = reactive({ ...EMPTY })
  const isSaving = shallowRef(false)
  // Only a definite `false` in `exists` waives the current password; with any other value it must
  // be typed.
  const canSave = computed(
    () =>
      !isSaving.value &&
      !!typed.fresh &&
      !!typed.repeated &&
      (exists.value === false || !!typed.current),
  )

  /** Gives whether the box has taken it. */
  async function save() {
    if (typed.fresh !== typed.repeated) {
      void tell(t('Confirm that the passwords do not match. Please re-enter them!'))
      return false
    }
    const passwords = { type, newPwd: typed.fresh, oldPwd: typed.current }
    isSaving.value = true
    const saving = $service(passwordApi.savePwd, 'patch', passwords)
    const { code, message, message_en } = await saving.finally(() => (isSaving.value = false))
    // Reached with any reply, so code 400 empties the fields too; a rejected request skips this
    // and leaves them as typed.
    Object.assign(typed, EMPTY)
    void tell(tr(message || message_en))
    return String(code) !== '400'
  }

  return { exists, typed, canSave, isSaving, save }
}
