import { getRobotProxy } from '@/link/sdk/sdk'

const registers = () => getRobotProxy().getRegisterControl()
const OPERATOR = '_operator_value'

export type Answer = boolean | number | string

interface Input {
  kind: 'choice' | 'integer' | 'number' | 'text'
  /** How the program takes the answer. */
  write(answer: never): Promise<number>
}

/** By the mode of the controller's message. */
export const inputs: Partial<Record<number, Input>> = {
  2: {
    kind: 'choice',
    write: (answer: boolean) => registers().setBool(OPERATOR, answer),
  },
  3: {
    kind: 'integer',
    write: (answer: number) => registers().setInt32(OPERATOR, Math.trunc(answer)),
  },
  4: {
    kind: 'number',
    write: (answer: number) => registers().setFloat(OPERATOR, answer),
  },
  5: {
    kind: 'text',
    write: (answer: string) => registers().setString(OPERATOR, answer),
  },
}

/** Lets a program go on after its message, or ends it. */
export const answerPopup = (isToGoOn: boolean) =>
  registers().setBool('_popup_continue_or_stop', isToGoOn)
