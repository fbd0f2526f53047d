import { watch } from 'vue'
import { ask } from '@/kit/ask'
import type { ControllerMessage } from '@/shared/wire/messages'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import type { QuestionPlace } from '@/store/data/program'
import { t } from '@/texts'
import { resumeInPlace, stop } from '../run-control'
import { singleDialog } from '../../services/single-dialog'

declare global {
  interface BusEvents {
    // What a welding program reports, with the arguments of the message.
    welding_updateRebound: string[]
    welding_updatePose: string[]
    welding_runningSeam: string[]
  }
}

interface Heard {
  message: ControllerMessage
  mode: number
  time: string
}
type Mode = (heard: Heard) => unknown

const storeAs =
  (place: QuestionPlace): Mode =>
  ({ message, mode, time }) => {
    const { level, args } = message
    const [title = '', text = ''] = args
    const address = state.ipConnect.backendIP
    const waiting = state.data[place]
    const isRepeated = // on a new link; a program waits for its answer before it asks again
      waiting?.address === address &&
      waiting.mode === mode &&
      waiting.title === title &&
      waiting.text === text
    if (!isRepeated) dispatch(`data/${place}`, { address, mode, level, title, text, time })
  }

const baseQuestion = singleDialog({ isAlarm: true })

/** The mobile base has run into something, and its task waits. */
async function askAboutBase({ message }: Heard) {
  if (!state.data.customizationData.enableAgv || baseQuestion.isOpen) return
  const isInFront = ['1', '2'].includes(message.args[1])
  const look = {
    type: 'error',
    title: isInFront
      ? t('agv_ts_np.Collision detected in front during task.')
      : t('agv_ts_np.Collision detected at the rear during task.'),
    text: isInFront
      ? t(
          'agv_ts_np.Task paused, collision detected in front of the robot. Please check for obstacles and the condition of the touch strip. After removing the obstacle, the task can be resumed.',
        )
      : t(
          'agv_ts_np.Task paused, collision detected at the rear of the robot. Please check for obstacles and the condition of the touch strip. After removing the obstacle, the task can be resumed.',
        ),
    buttons: { cancel: t('agv_ts_np.Cancel task'), go: t('agv_ts_np.Continue task') },
    canClose: false,
  } as const
  // A task that may not go on yet is asked about again: nothing else on this screen would continue it.
  let answer
  const endWatch = watch(
    () => state.data.runStatusNow,
    (_, before) => before === 'Paused' && baseQuestion.close(), // somebody else has decided
    { flush: 'sync' },
  )
  try {
    do answer = await baseQuestion.show((signal) => ask({ ...look, signal }))
    while (answer === 'go' && !(await resumeInPlace()))
  } finally {
    endWatch()
  }
  if (answer === 'cancel') stop()
}

const modes: Partial<Record<number, Mode>> = {
  0: storeAs('programMessage'),
  1: storeAs('programMessage'),
  2: storeAs('programQuestion'),
  3: storeAs('programQuestion'),
  4: storeAs('programQuestion'),
  5: storeAs('programQuestion'),
  1001: storeAs('runModeQuestion'),
  1002: storeAs('runModeQuestion'),
  1101: askAboutBase,
  2002: ({ message }) => emit('welding_updateRebound', message.args),
  2003: ({ message }) => emit('welding_updatePose', message.args),
  2004: ({ message }) => emit('welding_runningSeam', message.args),
}

/** A program speaks to the operator. Its message ends with the way in which it does. */
export function hearProgram(message: ControllerMessage, time: string) {
  const mode = parseInt(message.args[2], 10)
  void modes[mode]?.({ message, mode, time })
}
