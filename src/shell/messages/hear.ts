import { watch } from 'vue'
import { JsBridgeMethods } from '@/host/methods'
import { writeLog } from '@/host/log'
import type { DialogLook } from '@/kit/dialogs/look'
import { inBackground } from '@/link/connection/connection'
import type { ControllerLogLevel } from '@/shared/robot/constants'
import { GATEWAY_LINK } from '@/shared/wire/gateway'
import type { ControllerMessage } from '@/shared/wire/messages'
import { PROFINET_BYTE } from '@/shared/wire/profinet'
import { state } from '@/store'
import { askAboutCollision } from '../run/collision'
import { hearProgram } from '../run/questions/modes'
import { explainAtLine } from '../run/script-error/script-error'
import { controllerStamp } from '../services/stamp'
import { hearRecordingEnd } from './backend-alerts'
import { removeMessage, showMessage } from './boxes'
import { messageEffects } from './codes'
import { isExpected, messageText } from './text'

const PROGRAM = 1
const REMOVAL = 6
const RECORDING = 10
const COLLISION = 30014
/** States whose messages all count, in order: a value that goes 1, 0, 1 must end at 1. */
const STATES = [PROFINET_BYTE, GATEWAY_LINK]

/** What must be read, and how serious it looks. Anything else only has its effects. */
const looks: Partial<Record<ControllerLogLevel, DialogLook['type']>> = {
  FATAL: 'error',
  ERROR: 'warning',
  WARNING: 'warning',
}

/** The node of the running program that a message comes from, by its line number. */
function lineOf({ source }: ControllerMessage) {
  const [, line] = source.split(':')
  return line === undefined ? undefined : parseInt(line, 10)
}

/** Every message counts by itself: what one of them leads to keeps nothing from the others. */
function hear(messages: readonly ControllerMessage[]) {
  const names = messages.map(({ code, args }) => `${code} ${args}`)
  const news = messages.filter(
    ({ code }, index) => STATES.includes(code) || names.indexOf(names[index]) === index,
  )
  if (!news.length) return
  const logged = names.filter((_, index) => messages[index].code !== PROFINET_BYTE) // those never end
  if (logged.length)
    writeLog(`Received controller messages: ${logged.join('; ')}`, { module: 'RTDE' })

  const time = controllerStamp()
  const scriptError = news.find((message) => lineOf(message) !== undefined)
  if (scriptError) {
    void explainAtLine(lineOf(scriptError)!, messageText(scriptError, true))
    comeToFront()
  }
  for (const message of news) {
    if (lineOf(message) === undefined) take(message, time)
  }
}

const comeToFront = () => void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: true })

function take(message: ControllerMessage, time: string) {
  const { code, level, args } = message
  if (code === REMOVAL) return removeMessage(Number(args[0]))
  if (code === PROGRAM) {
    hearProgram(message, time)
    return comeToFront()
  }
  if (looks[level] && !isExpected(message)) {
    show(message, messageText(message), time)
    comeToFront()
  }
  inBackground((async () => messageEffects[code]?.(args, message))())
}

function show(message: ControllerMessage, text: string, time: string) {
  const { code, type, args, level } = message
  if (code === COLLISION) return inBackground(askAboutCollision(`[${code}] ${text}`, time))
  if (code === RECORDING && type === 3 && args[0]) return hearRecordingEnd(args[0])
  void showMessage(message, looks[level], text, time)
}

export function serveMessages() {
  // At once: of two deliveries in one turn a watcher would otherwise see only the last.
  watch(() => state.data.controlMessage as ControllerMessage[], hear, { flush: 'sync' })
}
