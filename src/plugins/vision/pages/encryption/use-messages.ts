import { onDeactivated, shallowRef, watch } from 'vue'
import { useScope } from '@/kit/scope'
import { state } from '@/store'
import { SAMPLES, type Sample } from './samples'

export interface Message extends Sample {
  number: number
  time: string
}

const EVERY = 5000 // ms

/** The newest first. They come from the start of a run until it halts or the page is left. */
export function useMessages() {
  const scope = useScope()
  const messages = shallowRef<Message[]>([])
  let stop = () => {}

  function add() {
    const sample = SAMPLES[Math.floor(Math.random() * SAMPLES.length)]
    const message = { ...sample, number: messages.value.length, time: new Date().toLocaleString() }
    messages.value = [message, ...messages.value]
  }

  watch(
    () => state.data.runStatusNow,
    (run) => {
      stop()
      if (run === 'Running') stop = scope.every(EVERY, add)
    },
    { immediate: true },
  )
  onDeactivated(() => stop())
  return messages
}
