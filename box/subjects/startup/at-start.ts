import { loadsProgram, type Level } from '@/shared/wire/startup'
import { unattended } from '../../backend/unattended'
import type { Box } from '../../box'
import { runTree } from '../../script/run-tree'

const LOOK = 20 // ms

/**
 * Loads the default program, powers on and runs: each once, when its input is at its level. What is changed afterwards
 * is for the next start, and ends this one's wait.
 */
export function startByItself(box: Box) {
  const { arm, installation, openProgram, signals, timers } = box
  const { startup } = installation.data
  const { initializeIo, toInitialize, programIo, toStartProgram, defaultProgram } = startup

  const isLoaded =
    loadsProgram(startup) &&
    !!defaultProgram &&
    unattended(box, () => openProgram.load(defaultProgram))
  const isAt = (input: string, level: Level) =>
    signals.all.some(
      ({ name, side, read }) =>
        name === input && side === 'input' && !!read() === (level === 'High'),
    )

  function once(isDue: () => boolean, work: () => unknown) {
    const end = timers.every(LOOK, () => {
      if (installation.data.startup !== startup) return end()
      if (!isDue()) return
      end()
      unattended(box, work)
    })
  }

  const isPastBooting = () => arm.power.mode !== 'PowerOn' && arm.power.mode !== 'Booting'
  if (initializeIo) {
    once(
      () => isAt(initializeIo, toInitialize),
      () => {
        const refusal = arm.power.mode === 'PowerOff' && arm.power.on()
        if (refusal) return refusal
        once(isPastBooting, () => arm.power.mode === 'Idle' && arm.power.start())
      },
    )
  }
  // Not another program that was opened meanwhile.
  if (isLoaded && programIo) {
    once(
      () => !arm.power.refusal && isAt(programIo, toStartProgram),
      () => openProgram.file === defaultProgram && runTree(box),
    )
  }
}
