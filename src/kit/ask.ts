import { shallowReactive } from 'vue'

export interface Question<Answer extends string = string> {
  title?: string
  text: string
  type?: 'success' | 'warning' | 'error' | 'info'
  /** The answers and the captions of their buttons, from left to right. The last one is the main one. */
  buttons: Record<Answer, string>
  /** A cross closes the question without an answer. */
  canClose?: boolean
}

interface Open extends Question {
  id: number
  answer(button?: string): void
}

let lastId = 0

/** The questions on screen, the newest on top. `AskHost` draws them. */
export const questions = shallowReactive<Open[]>([])

/**
 * Asks the operator: `(await ask({ text, buttons: { no: t('Cancel'), yes: t('OK') } })) === 'yes'`.
 * Without an answer it gives `undefined`.
 */
export function ask<Answer extends string>(question: Question<Answer>) {
  return new Promise<Answer | undefined>((resolve) => {
    const open: Open = {
      ...question,
      id: ++lastId,
      answer(button) {
        questions.splice(questions.indexOf(open), 1)
        resolve(button as Answer | undefined)
      },
    }
    questions.push(open)
  })
}
