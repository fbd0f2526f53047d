import { host } from '@/host/environment'
import type { Question } from '@/kit/ask'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { t } from '@/texts'
import { getNewInfoList, updateInfoInterval } from './discovery'
import type { Connection } from './connection'

interface Manner {
  title?: string
  type?: Question['type']
  next?(): void
}

/** Why a connection can't go on. The operator hears it, and then chooses again. */
export class ReasonToLeave extends Error {
  constructor(
    text: string,
    readonly manner: Manner = {},
  ) {
    super(text)
  }
}

export const unreachableError = ({ address }: Connection, manner?: Manner) =>
  new ReasonToLeave(
    t('Target control box (%1) connection failed, please try again later.', address),
    manner,
  )

/** Where the operator chooses a control box: in the host's own list, else in ours. */
export function backToChoice() {
  const around = host()
  if (around) return around.leave()
  listBoxes()
}

/** Our own list, with the control boxes that answer now. */
export function listBoxes() {
  emit('openScreen', 'Dashboard')
  dispatch('ipConnect/controlBoxListDialogShow', true)
  if (state.ipConnect.connectSwitch !== 'list') return
  getNewInfoList()
  updateInfoInterval()
}
