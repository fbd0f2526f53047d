/*
 * Keeps what each safety signal does, lets clients change it and runs the signals while the box is
 * on. Edits are checked against the stored signals and handed to setSafety, while the running side
 * reads what is in force. A look acts on the inputs and then writes the outputs. It runs on a
 * timer after the start, and also when a switch is used or safety settings are applied.
 */
import { builtInActions, listActions } from '@/shared/robot/io-actions'
import type { SafetyIoSetting } from '@/shared/wire/installation'
import type { SafetyIo, ThreePositionSetting } from '@/shared/wire/safety'
import { Refusal } from '../../doors/refusal'
import { subject } from '../../subject'
import { pinName } from '../signals/pins'
import { watchSafetyInputs } from './inputs'
import { isOutputHigh } from './outputs'
import { pinsOf, wired, withPinNames } from './pins'

declare module '../../subject' {
  interface Safety {
    io: SafetyIo
    threePosition: ThreePositionSetting
  }
  interface LiveState {
    /**
     * Written by the switch below and read at each look, where it counts for enabling or for hand
     * guiding.
     */
    isThreePositionPressed: boolean
  }
  interface Switches {
    /** A set input asks for its function, such as a stop, a reset or leave to move. */
    setSafetyInput(ioNum: number, isSet: boolean): void
    getSafetyOutput(ioNum: number): boolean
    pressThreePositionButton(isPressed: boolean): void
  }
}

const LOOK = 20 // ms
const COUNT = 8

/**
 * The side goes in front and the first letter turns lower case: SafeHome on the output side
 * becomes output_safeHome, the form that withSafeHome searches for.
 */
const actionsOf = (side: string, table: typeof builtInActions.safetyInputActions) =>
  listActions(table).map(({ actionNum, actionName: name }) => ({
    actionEnum: actionNum,
    actionName: `${side}_${name[0].toLowerCase()}${name.slice(1)}`,
  }))
const inputAction = actionsOf('input', builtInActions.safetyInputActions)
const outputAction = actionsOf('output', builtInActions.safetyOutputActions)
type Actions = typeof inputAction

/**
 * The name comes from the first action and the number is a fixed 0, so the table must list action
 * 0 first for the two to agree. The list holds places, which equal the action numbers only while
 * these run from 0 without gaps.
 */
const signals = (prefix: string, actions: Actions): SafetyIoSetting[] =>
  Array.from({ length: COUNT }, (_, ioNum) => ({
    ioNum,
    ioName: `${pinName(prefix, ioNum)},${pinName(prefix, ioNum + COUNT)}`,
    actionName: actions[0].actionName,
    actionEnum: 0,
    actionList: actions.map((_, place) => place),
  }))

/** The last output of a new box tells of the safe home. */
const withSafeHome = (outputs: SafetyIoSetting[]) =>
  outputs.with(-1, {
    ...outputs.at(-1)!,
    ...outputAction.find(({ actionName }) => actionName === 'output_safeHome'),
  })

/** Of what is sent only the actions count. */
const assigned = (stored: SafetyIoSetting[], sent: SafetyIoSetting[], actions: Actions) =>
  stored.map((signal) => {
    // A signal that was not sent stands in for itself and keeps its action. One sent with an
    // unknown ioNum is ignored.
    const { actionEnum, actionName } = sent.find(({ ioNum }) => ioNum === signal.ioNum) ?? signal
    const action = actions.find((one) => one.actionEnum === actionEnum)
    // Number and name must belong to the same action. An unknown number finds no action, so it is
    // refused here too.
    if (action?.actionName !== actionName)
      throw new Refusal(400, `${signal.ioName} has no action ${actionName}`, '该动作不存在')
    return { ...signal, ...action }
  })

export default subject({
  safety: {
    io: {
      inputIoSetting: signals('CI', inputAction),
      outputIoSetting: withSafeHome(signals('CO', outputAction)),
    },
    threePosition: { threeGearSwitch: true, allowManualHighSpeed: false },
  },
  live: () => ({ isThreePositionPressed: false }),
  since: { threePosition: ['/api/installation/safety/three-position'] },

  routes: (box) => ({
    'GET /api/installation/safety/io/list': () =>
      withPinNames(box, box.installation.data.safety.io),
    'GET /api/installation/safety/io/ssb': () => withPinNames(box, box.installation.inForce.io),
    'GET /api/installation/safety/io/actionEnum': () => ({ inputAction, outputAction }),
    'PUT /api/installation/safety/io/update'(sent) {
      const { inputIoSetting, outputIoSetting } = box.installation.data.safety.io
      // Both lists are worked out before setSafety is called, so a refusal in either one changes
      // nothing.
      box.installation.setSafety({
        io: {
          inputIoSetting: assigned(inputIoSetting, sent.inputIoSetting, inputAction),
          outputIoSetting: assigned(outputIoSetting, sent.outputIoSetting, outputAction),
        },
      })
      return true
    },
    'GET /api/installation/safety/three-position': () => box.installation.data.safety.threePosition,
    'POST /api/installation/safety/three-position'({ threeGearSwitch, allowManualHighSpeed }) {
      box.installation.setSafety({ threePosition: { threeGearSwitch, allowManualHighSpeed } })
      return true
    },
  }),

  switches: (box) => ({
    setSafetyInput(ioNum, isSet) {
      // Both channels get the same level. A number that this box has no pins for is refused before
      // anything is written.
      for (const pin of pinsOf(box, ioNum)) box.io.write('configurable', 'input', pin, isSet)
      box.emit('inputSet')
    },
    getSafetyOutput: (ioNum) => box.io.read('configurable', 'output', pinsOf(box, ioNum)[0]),
    pressThreePositionButton(isPressed) {
      box.isThreePositionPressed = isPressed
      box.emit('inputSet')
    },
  }),

  on(box) {
    // Made once for each box, because it remembers stops and earlier levels from look to look.
    const lookAtInputs = watchSafetyInputs(box)
    /** The outputs that had a function at the last look. One that loses it goes low: it must not go on telling. */
    const driven = new Set<number>()
    function look() {
      // Inputs go first, so that the outputs tell of the state that these have just caused.
      lookAtInputs()
      for (const { ioNum, actionEnum } of wired(box, box.installation.inForce.io, 'output')) {
        const isHigh = isOutputHigh(box, actionEnum)
        // When the function is gone, delete gives true just once: that look writes the pins low,
        // as undefined turns into false. From the next look on it gives false and the pins are
        // left alone.
        if (isHigh !== undefined) driven.add(ioNum)
        else if (!driven.delete(ioNum)) continue
        for (const pin of pinsOf(box, ioNum)) box.io.write('configurable', 'output', pin, !!isHigh)
      }
    }
    return {
      inputSet: look,
      safetyApplied: look,
      // Outputs such as RobotMoving follow the arm, which neither hook above reports, so they need
      // the timer.
      started: () => void box.timers.every(LOOK, look),
    }
  },
})
