import { watch } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import type { DialogLook } from '@/kit/dialogs/look'
import { lateDialog } from '@/kit/fetch-ahead'
import { isJustHeard } from '@/link/sdk/heard'
import { tellIfLate, untilHeard } from '@/link/sdk/until-heard'
import { WAITS } from '@/link/waits'
import { RuntimeSleepState, type ControllerLogLevel } from '@/shared/robot/constants'
import type { Code } from '@/shared/wire/robot'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import type { ProgramQuestion, QuestionPlace } from '@/store/data/program'
import { t, tr } from '@/texts'
import { singleDialog } from '../../services/single-dialog'
import { controllerStamp } from '../../services/stamp'
import TimedDialog from '../TimedDialog.vue'
import { stop } from '../run-control'
import { inputs, answerPopup, type Answer } from './inputs'

const InputDialog = lateDialog(() => import('./InputDialog.vue'))

declare global {
  interface BusEvents {
    /** Shows the operator how a message of the program will look. */
    openMesDialogPopup: { text: string; level: 'Info' | 'Warning' | 'Error' }
  }
}

const looks: Partial<Record<ControllerLogLevel, DialogLook['type']>> = {
  INFO: 'info',
  WARNING: 'warning',
  ERROR: 'error',
}

/** What waits at this place on the box that can hear the answer. */
function waiting(place: QuestionPlace) {
  const question = state.data[place]
  const { controlWsRes, backendIP } = state.ipConnect
  return controlWsRes && question?.address === backendIP ? question : undefined
}

/** A program that has ended waits for no answer, whether the page saw it end or finds it so when it is back. */
const hasProgramEnded = () =>
  state.ipConnect.controlWsRes && RuntimeSleepState.includes(state.data.runStatusNow)

/**
 * Keeps a dialog on screen as long as the program waits; it comes back after a lost link or a reload, with what it has
 * told `keep`. An answer lets a machine go on, so it isn't sent into a silent network. One that is a stop ends the
 * program as Stop does.
 */
export function askWhilePending<Given extends Answer>(
  place: QuestionPlace,
  ask: (
    question: ProgramQuestion,
    signal: AbortSignal,
    keep: (given: Given) => void,
  ) => Promise<Given | undefined>,
  write: (answer: Given, question: ProgramQuestion) => Promise<Code>,
  isStop = (_answer: Given) => false,
) {
  function keep(given: Given) {
    const question = waiting(place)
    if (question) dispatch(`data/${place}`, { ...question, given })
  }
  watch(
    () => waiting(place)?.time, // what is chosen meanwhile makes it no other question
    async (_now, _before, onCleanup) => {
      const question = waiting(place)
      if (!question) return
      const life = new AbortController()
      onCleanup(() => life.abort())
      const answer = await ask(question, life.signal, keep)
      if (answer === undefined) return

      dispatch(`data/${place}`, null)
      if (isStop(answer)) {
        stop() // the program may have gone on already, with an answer that nobody here has heard of
        return void write(answer, question).catch(() => {})
      }
      const isHeard = await untilHeard()
        .then(() => {
          const written = write(answer, question)
          void tellIfLate(written)
          return written
        })
        .then(
          (code) => !code,
          () => false,
        )
      if (isHeard || state.data[place] || hasProgramEnded()) return
      dispatch(`data/${place}`, { ...question, given: answer })
    },
    { immediate: true },
  )
}

const askToGoOn = ({ mode, level, title, time, text }: ProgramQuestion, signal: AbortSignal) =>
  openDialog<'stop' | 'go'>(
    TimedDialog,
    {
      look: {
        title: tr(title),
        type: looks[level],
        buttons: { stop: t('Stop program'), go: t('Continue') },
      },
      time,
      text: mode === 1 ? tr(text) : text,
    },
    { signal },
  )

const askForInput = (
  question: ProgramQuestion,
  signal: AbortSignal,
  keep: (given: Answer) => void,
) => openDialog<Answer>(InputDialog, { question, keep }, { signal })

function forget() {
  dispatch('data/programMessage', null)
  dispatch('data/programQuestion', null)
}

/** Takes away what the program asks, and lets it go on. While the controller is silent both wait for an answer. */
export function closeQuestions() {
  if (!isJustHeard(WAITS.silence)) return
  forget()
  void answerPopup(true)
}

export function serveQuestions() {
  watch(hasProgramEnded, (hasEnded) => {
    if (!hasEnded) return
    forget()
    dispatch('data/runModeQuestion', null)
  })
  askWhilePending(
    'programMessage',
    askToGoOn,
    (answer) => answerPopup(answer === 'go'),
    (answer) => answer === 'stop',
  )
  askWhilePending('programQuestion', askForInput, (answer, { mode }) =>
    inputs[mode]!.write(answer as never),
  )
  on('closeSidebarAllDialog', forget)

  const preview = singleDialog()
  watch(() => state.data.programMessage, preview.close)
  on('openMesDialogPopup', ({ text, level }) => {
    if (waiting('programMessage')) return
    const type = looks[level.toUpperCase() as ControllerLogLevel]
    const look = { title: tr(level), type, buttons: { ok: t('OK') } }
    const props = { look, time: controllerStamp(), text }
    void preview.show((signal) => openDialog(TimedDialog, props, { signal }))
  })
}
