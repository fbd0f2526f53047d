/*
 * Gives a new box eight safety inputs and eight safety outputs without a function, and serves
 * them. The signals are built once from the shared action tables.
 */
import { builtInActions } from '@/shared/robot/io-actions'
import type { SafetyIoSetting } from '@/shared/wire/installation'
import { subject } from '../subject'

declare module '../subject' {
  interface Safety {
    io: { inputIoSetting: SafetyIoSetting[]; outputIoSetting: SafetyIoSetting[] }
  }
}

/** Each signal has two channels, at opposite places of the terminals. */
const signals = (pin: string, count: number, prefix: string, actions: object): SafetyIoSetting[] =>
  Array.from({ length: count }, (_, ioNum) => ({
    ioNum,
    ioName: `${pin}${ioNum},${pin}${ioNum + count}`,
    actionName: `${prefix}_unassigned`,
    actionEnum: 0,
    actionList: Object.keys(actions).map(Number).filter(Number.isInteger),
  }))

/**
 * With a count of 8, signal 0 is named SI0,SI8 and signal 7 is named SI7,SI15.
 */
export default subject({
  safety: {
    io: {
      inputIoSetting: signals('SI', 8, 'input', builtInActions.safetyInputActions),
      outputIoSetting: signals('SO', 8, 'output', builtInActions.safetyOutputActions),
    },
  },
  // The stored set and the one in force are read apart, so the two answers can differ.
  routes: ({ installation }) => ({
    'GET /api/installation/safety/io/list': () => installation.data.safety.io,
    'GET /api/installation/safety/io/ssb': () => installation.inForce.io,
  }),
})
