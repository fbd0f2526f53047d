import { programIdOf } from '@/shared/robot/io-actions'
import { armConfiguration } from '../../controller/arm-configuration'
import { SLOW_DOWN } from '../../controller/arm-motion'
import type { Box } from '../../box'
import { runTree } from '../../script/run-tree'
import { unattended } from '../../backend/unattended'
import { switchToProgram } from '../startup/switch-list'
import { ACTIONS } from './actions'

const { v_joint_default, a_joint_default } = armConfiguration.Joint
const POPUP_DISMISSED = 2 // codes of messages
const SLOWED_DOWN = 30307

/** What a rising edge does, in link mode. */
const AT_EDGE: Partial<Record<string, (box: Box) => unknown>> = {
  StartProgram: runTree,
  StopProgram: ({ program }) => program.abort(),
  PauseProgram: ({ program }) => program.pause(),
  ResumeProgram: ({ program }) => program.resume(),
  ArbitraryResumeProgram: ({ program }) => program.resume(),
  PopupDismiss({ registers, reports }) {
    registers.set('_popup_continue_or_stop', true)
    reports.send(POPUP_DISMISSED, 'INFO', 'Robot')
  },
  PowerOn: ({ arm: { power } }) => (power.mode === 'Idle' ? power.start() : power.on()),
  PowerOff: ({ arm }) => arm.power.off(),
  UnlockProtectiveStop: ({ arm }) => arm.power.unlock(),
}

/** What begins at a rising edge and lasts while the input is high. */
interface Held {
  isAllowed(box: Box): boolean
  /** Gives what ends it, unless it couldn't begin. */
  begin(box: Box): (() => unknown) | undefined
}

const WHILE_HIGH: Partial<Record<string, Held>> = {
  Handguide: {
    isAllowed: ({ operating, program }) =>
      operating.name === 'Manual' && !operating.isLinked && program.state === 'Stopped',
    begin: ({ arm }) =>
      arm.handGuide.isOn || arm.guideByHand(true) ? undefined : () => arm.guideByHand(false),
  },
  GoHome: {
    isAllowed: ({ operating }) => operating.isLinked,
    begin({ arm, installation, program }) {
      if (program.state !== 'Stopped') return
      void arm.moveJoint(installation.data.home, a_joint_default, v_joint_default)
      return () => program.state === 'Stopped' && arm.stop() // a run has taken the arm over otherwise
    },
  },
}

/** Gives the function that looks at the inputs, and does what their actions say. */
export function watchInputs(box: Box) {
  const { arm, operating, program, reports, signals } = box
  /** By pin and action: the level at the last look. An input that is high when it is bound makes no edge. */
  let before = new Map<string, boolean>()
  const held = new Map<string, { isAllowed(box: Box): boolean; end(): unknown }>()

  const read = () =>
    signals.bound('input').map(({ defaultName, action, read }) => ({
      key: `${defaultName} ${action}`,
      action,
      name: String(ACTIONS.input[action]),
      isHigh: read() !== 0,
    }))
  const isAt = (level: boolean, action: string) =>
    read().some(({ name, isHigh }) => name === action && isHigh === level)

  function rise({ key, action, name }: ReturnType<typeof read>[number]) {
    const { isAllowed, begin } = WHILE_HIGH[name] ?? {}
    const end = isAllowed?.(box) && begin!(box)
    if (end) held.set(key, { isAllowed: isAllowed!, end })
    if (!operating.isLinked) return
    const id = programIdOf(action)
    unattended(box, () => (id ? switchToProgram(box, id) : AT_EDGE[name]?.(box)))
  }

  function slowDown() {
    const level =
      [2, 1].find((n) => isAt(true, `SlowDown${n}`) || isAt(false, `xSlowDown${n}`)) ?? 0
    if (level === arm.motion.slowDownLevel) return
    arm.motion.slowDownLevel = level
    reports.send(SLOWED_DOWN, 'INFO', 'Robot', level, 100 * SLOW_DOWN[level])
  }

  program.isForbidden = () => isAt(false, 'SafeStop') || isAt(false, 'RunningGuard')

  return () => {
    const inputs = read()
    const risen = inputs.filter(({ key, isHigh }) => isHigh && before.get(key) === false)
    before = new Map(inputs.map(({ key, isHigh }) => [key, isHigh]))

    for (const [key, { isAllowed, end }] of held) {
      if (before.get(key) && isAllowed(box)) continue
      held.delete(key)
      end()
    }
    risen.forEach(rise)
    slowDown()
    if (program.isForbidden()) program.pause()
  }
}
