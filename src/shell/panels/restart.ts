import { shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { executeOperation, type PowerOperation } from '@/link/power/power-operation'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'

/** The least that makes a change take effect. */
function chooseRestart({ isHotEnough, canReboot }: Record<Ability, boolean>) {
  if (isHotEnough) return 'hotRestart'
  return canReboot ? 'systemRestart' : 'shutdown'
}
type Ability = 'isHotEnough' | 'canReboot'

/** For the connected box, when its `software` must start anew or its whole `system`. */
export const restartOf = (what: 'software' | 'system'): PowerOperation =>
  chooseRestart({
    isHotEnough: what === 'software' && has.hotRestart,
    canReboot: !!state.data.uniqueFunction.isRebootSupport,
  })

/** The frame is masked meanwhile. */
export const isRestarting = shallowRef(false)

/** What must be done first, under the mask. With false, or when it fails, nothing restarts. */
type Preparation = () => Promise<unknown>

export async function restart(operation: PowerOperation, before?: Preparation) {
  isRestarting.value = true
  try {
    return (await before?.()) !== false && (await executeOperation(operation))
  } finally {
    isRestarting.value = false
  }
}

interface Wording {
  title?: string
  text?: string
  /** What comes before the line that unsaved work is lost, in place of `text`. */
  reason?: string
  confirm?: string
  cancel?: string
}

type Question = Wording & { signal?: AbortSignal }

/** Asks, and restarts. */
export async function confirmRestart(
  operation: PowerOperation,
  { before, ...question }: Question & { before?: Preparation } = {},
) {
  return (await mayRestart(operation, question)) && restart(operation, before)
}

export async function mayRestart(operation: PowerOperation, { signal, ...wording }: Question = {}) {
  const usual = operation === 'shutdown' ? shutdownWording() : restartWording()
  const { title, reason, text, confirm, cancel = t('Cancel') } = { ...usual, ...wording }
  const answer = await ask({
    title,
    text: reason ? `${reason}\n${lostWork()}` : text,
    type: 'warning',
    buttons: { cancel, confirm },
    canClose: false,
    signal,
  })
  return answer === 'confirm'
}

/** Whoever lets a control box restart reads this first. */
export const lostWork = () => t('Existing programs and configurations will not be saved.')

const restartWording = () => ({
  title: t('Restart'),
  text: t('Are you sure to restart? Existing programs and configurations will not be saved.'),
  confirm: t('Restart'),
})

const shutdownWording = () => ({
  title: t('Shutdown'),
  text: t('Are you sure to shutdown? Existing programs and configurations will not be saved.'),
  confirm: t('shutdown'),
})
