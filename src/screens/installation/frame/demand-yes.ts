import { toast } from '@/kit/toast'
import { Handled } from '@/shared/waiting/handled'
import { t } from '@/texts'

/** Inside a change: some services refuse with an empty reply and give no reason. */
export function demandYes(
  reply: unknown,
  text = t('The control box did not accept the change.'),
  type: 'warning' | 'error' = 'warning',
) {
  if (reply) return
  toast(text, type)
  throw new Handled(text)
}
