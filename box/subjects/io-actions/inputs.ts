/*
 * Carries out what the bound inputs ask for. Each look first handles rising edges, then sets the
 * slow-down level, and last pauses the program if a guarding input is low. Actions at an edge work
 * only in link mode, while those that last as long as the input is high have conditions of their
 * own.
 */
import { programIdOf } from '@/shared/robot/io-actions'
import { armConfiguration } from '../../controller/arm-configuration'
import { SLOW_DOWN } from '../../controller/arm-motion'
import type { Box } from '../../box'
import { runTree } from '../../script/run-tree'
import { unattended } from '../../backend/unattended'
import { switchToProgram } from '../startup/switch-list'
import { ACTIONS } from './actions'
import { handGuiding, watchEdges, type Held } from './edges'

const { v_joint_default, a_joint_default } = armConfiguration.Joint
const POPUP_DISMISSED = 2 // codes of messages
const SLOWED_DOWN = 30307

/** What a rising edge does, in link mode. */
const AT_EDGE: Partial<Record<string, (box: Box) => unknown>> = {
  StartProgram: runTree,
  StopProgram: ({ program }) => program.abort(),
  PauseProgram: ({ program }) => void program.pause(), // nothing to pause is nothing to report
  ResumeProgram: ({ program }) => program.resume(),
  ArbitraryResumeProgram: ({ program }) => program.resume(),
  PopupDismiss({ registers, reports }) {
    registers.set('_popup_continue_or_stop', true)
    reports.send(POPUP_DISMISSED, 'INFO', 'Robot')
  },
  // From Idle the edge starts the arm, and in any other mode it switches the power on.
  PowerOn: ({ arm: { power } }) => (power.mode === 'Idle' ? power.start() : power.on()),
  PowerOff: ({ arm }) => arm.power.off(),
  UnlockProtectiveStop: ({ arm }) => arm.power.unlock(),
}

const WHILE_HIGH: Partial<Record<string, Held>> = {
  Handguide: handGuiding,
  GoHome: {
    isAllowed: ({ operating }) => operating.isLinked,
    begin(box) {
      const { arm, installation, program } = box
      // Nothing has begun in this case, so the input must fall and rise again for another try.
      if (program.state !== 'Stopped') return
      void arm
        .moveJoint(installation.data.home, a_joint_default, v_joint_default)
        .then((code) => unattended(box, () => code))
      return () => program.state === 'Stopped' && arm.stop() // a run has taken the arm over otherwise
    },
  },
}

/** Gives the function that looks at the inputs, and does what their actions say. */
export function watchInputs(box: Box) {
  const { arm, operating, program, reports, signals } = box

  // The action is part of the key, so an input that gets a new action while high counts as newly
  // bound and makes no edge.
  const read = () =>
    signals.bound('input').map(({ defaultName, action, read }) => ({
      key: `${defaultName} ${action}`,
      action,
      name: String(ACTIONS.input[action]),
      isHigh: read() !== 0,
      held: WHILE_HIGH[ACTIONS.input[action]],
    }))
  const isAt = (level: boolean, action: string) =>
    read().some(({ name, isHigh }) => name === action && isHigh === level)

  const lookForEdges = watchEdges(box, read, ({ action, name }) => {
    if (!operating.isLinked) return
    // Load-program actions carry an ID and aren't in the table. Other actions go by name, and one
    // without an entry does nothing.
    const id = programIdOf(action)
    unattended(box, () => (id ? switchToProgram(box, id) : AT_EDGE[name]?.(box)))
  })

  function slowDown() {
    // Level 2 is tried first and wins if both are asked for. The actions with an x work when low,
    // and without a match the level is 0.
    const level =
      [2, 1].find((n) => isAt(true, `SlowDown${n}`) || isAt(false, `xSlowDown${n}`)) ?? 0
    // Without this the message would go out at every look.
    if (level === arm.motion.slowDownLevel) return
    arm.motion.slowDownLevel = level
    reports.send(SLOWED_DOWN, 'INFO', 'Robot', level, 100 * SLOW_DOWN[level])
  }

  // An action that no input is bound to forbids nothing. The program gets the same test that the
  // look below uses.
  program.isForbidden = () => isAt(false, 'SafeStop') || isAt(false, 'RunningGuard')

  return () => {
    lookForEdges()
    slowDown()
    if (program.isForbidden()) program.pause()
  }
}
