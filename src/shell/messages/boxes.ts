import { shallowReactive } from 'vue'
import type { DialogLook } from '@/kit/dialogs/look'
import { openDialog } from '@/kit/dialogs/open'
import type { RobotModeType } from '@/shared/robot/constants'
import type { ControllerMessage } from '@/shared/wire/messages'
import { state } from '@/store'
import { emit } from '@/store/bus'
import MessageBoxView from './MessageBox.vue'

declare global {
  interface BusEvents {
    /** The arm is off, and a message that said why was closed. */
    robotPowerOnStyleState: undefined
  }
}

/** All that the controller has said under one code since the operator last closed it. */
export interface MessageBox {
  code: number
  source: string
  type: DialogLook['type']
  entries: { time: string; text: string }[]
}

const boxes = new Map<number, { box: MessageBox; life: AbortController }>()

export async function showMessage(
  { code, source }: ControllerMessage,
  type: DialogLook['type'],
  text: string,
  time: string,
) {
  const open = boxes.get(code)?.box.entries
  if (open) {
    const known = open.findIndex((entry) => entry.text === text)
    return void open.splice(known < 0 ? open.length : known, 1, { time, text })
  }

  const entries = shallowReactive([{ time, text }])
  const shown = { box: { code, source, type, entries }, life: new AbortController() }
  boxes.set(code, shown)
  const { signal } = shown.life
  await openDialog(MessageBoxView, { box: shown.box }, { order: 'queue', signal })
  if (boxes.get(code) === shown) boxes.delete(code)
  tellIfOff()
}

/** Closes a message whose cause is gone. The next one of that code opens a new box. */
export function removeMessage(code: number) {
  const shown = boxes.get(code)
  boxes.delete(code)
  shown?.life.abort()
}
export const removeMessages = () => [...boxes.keys()].forEach(removeMessage)

const OFF: RobotModeType[] = ['NoController', 'Disconnected', 'PowerOff']
export const tellIfOff = () => {
  if (OFF.includes(state.data.robotStatusNow)) emit('robotPowerOnStyleState')
}
