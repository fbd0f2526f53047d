import { expect } from 'vitest'
import { dialogs } from '@/kit/dialogs/open'
import { endOwner } from '@/kit/owner'
import type { FileTask } from '@/files/task'
import type { FileRef } from '@/program/session'

// An operator for dialogs that nobody draws.

interface Shown {
  text?: string
  question?: string
  progress?: { hasFailed: boolean; reason: string }
  task?: FileTask
  take?: (name: string) => Promise<boolean>
}
const propsOf = ({ props }: (typeof dialogs.value)[number]) => props as Shown

/** The dialog that is on top, once it is one of this kind. */
async function top(kind: keyof Shown) {
  const shown = () => dialogs.value.at(-1)
  await expect.poll(() => shown() && kind in propsOf(shown()!)).toBe(true)
  return shown()!
}
export const read = async (kind: keyof Shown) => propsOf(await top(kind))[kind]
export const isAsked = () => dialogs.value.some((dialog) => 'text' in propsOf(dialog))

/** Presses a button, and gives what was asked. */
export async function answer(button: string) {
  const question = await top('text')
  question.answer(button)
  return propsOf(question).text
}

/** Types a name and confirms it. */
export async function enterName(name: string) {
  const question = await top('take')
  if (await propsOf(question).take!(name)) question.answer(true)
}

/** Agrees to a deletion, and gives what was asked. */
export async function answerDelete() {
  const question = await top('question')
  question.answer(true)
  return propsOf(question).question
}

/** "Confirm" in the file manager. */
export async function chooseFile(file: FileRef) {
  const manager = await top('task')
  const result = await propsOf(manager).task!.use!(file)
  if (result) manager.answer(result)
}
export const cancelFiles = async () => (await top('task')).answer()

export const leave = () => endOwner('box')
