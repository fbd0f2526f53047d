/*
 * Lets inputs and outputs be bound to actions and keeps those actions running. The routes store a
 * binding in the signals; after the start a timer looks at the inputs and sets the outputs every
 * 20 ms. Inputs are also looked at as soon as one is set or the installation changes, so a
 * reaction needn't wait for the timer.
 */
import { DEGREE } from '@/shared/formats/numbers'
import { builtInActions, InputAction, listActions, OutputAction } from '@/shared/robot/io-actions'
import type { Box } from '../../box'
import { failureText } from '../../controller/failure'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { entryOf } from '../signals/lists'
import type { Side } from '../signals/table'
import { ACTIONS } from './actions'
import { watchInputs } from './inputs'
import { setOutputs } from './outputs'

declare module '../../subject' {
  interface Hooks {
    /** An input has got an action. */
    inputBound(name: string): void
  }
}

const LOOK = 20 // ms

function routes(box: Box): Routes {
  const { signals, installation } = box

  function bindInput(name: string, inputAction: number) {
    signals.configure(name, { inputAction })
    // Action 0 stands for no action, so taking a binding away tells nobody.
    if (inputAction) box.emit('inputBound', name)
  }

  function preview(side: Side) {
    const bound = signals.bound(side)
    const known = listActions(ACTIONS[side]).map(({ actionNum }) => actionNum)
    // Joins the known actions with those in use, because an input that loads a program has a
    // number beyond the table. The set keeps an action that is in both from being listed twice.
    const actions = new Set([...known, ...bound.map(({ action }) => action)])
    // Drops 0, the signals without an action.
    return [...actions].filter(Boolean).map((action) => ({
      action,
      displayIoNames: bound
        .filter((one) => one.action === action)
        .map(({ defaultName }) => defaultName)
        .join(', '),
    }))
  }

  return {
    'GET /api/installation/general/io/action-list': () => ({
      inputActions: listActions(ACTIONS.input),
      outputActions: listActions(ACTIONS.output),
      safetyInputActions: listActions(builtInActions.safetyInputActions),
      safetyOutputActions: listActions(builtInActions.safetyOutputActions),
    }),
    'GET /api/installation/general/io/action-preview': () => ({
      inputActions: preview('input'),
      outputActions: preview('output'),
    }),

    'PUT /api/installation/general/io/setAction'(request) {
      const { hasInput, objectName = '', threshold = DEGREE } = request
      // Without hasInput the side is left open, and signals.named settles it from the name alone.
      const meant = hasInput === undefined ? undefined : hasInput ? 'input' : 'output'
      const { name, side } = signals.named(request.name, meant)
      const action = ACTIONS[side][request.action]
      // The tables lead from name to number and also from number to name. A number sent as the
      // action would find a name here, and is refused just like an unknown action.
      if (typeof action !== 'number')
        throw new Refusal(400, `An ${side} has no action ${request.action}`, '该动作不存在')
      // Written this way round so that NaN is refused too.
      if (!(threshold > 0)) throw new Refusal(400, 'A tolerance is above 0', '容差必须大于 0')

      const waypoint =
        action === OutputAction.waypointArrived ? { name: objectName, threshold } : undefined
      if (side === 'input') bindInput(name, action)
      else signals.configure(name, { outputAction: action, waypoint })
      return entryOf(box, signals.named(name, side))
    },
    'POST /api/installation/general/io/set-load-program'({ displayIoName, programId }) {
      if (!installation.data.switchPrograms.some(({ id }) => id === programId))
        throw new Refusal(
          400,
          failureText('There is no program with the ID {}', programId),
          '该程序编号不存在',
        )
      // The program's ID is part of the action number: ID 3 is stored as loadProgram + 3.
      bindInput(signals.named(displayIoName, 'input').name, InputAction.loadProgram + programId)
      return true
    },
  }
}

/** Inputs that command the robot, and outputs that tell of it. */
export default subject({
  capabilities: () => ({ ioActionSlowDown: true, ioActionSafeGuard: true }),
  routes,
  since: {
    ioActionList: ['/api/installation/general/io/action-list'],
    ioActionPreview: ['/api/installation/general/io/action-preview'],
    programSwitchByIo: ['/api/installation/general/io/set-load-program'],
  },
  on(box) {
    // Made once and shared by all three hooks, since it remembers the last levels. With one for
    // each hook, the same edge would be acted on several times.
    const lookAtInputs = watchInputs(box)
    return {
      inputSet: lookAtInputs,
      installationChanged: lookAtInputs,
      started() {
        box.timers.every(LOOK, () => {
          lookAtInputs()
          setOutputs(box)
        })
      },
    }
  },
})
