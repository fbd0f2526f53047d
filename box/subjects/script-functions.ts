/*
 * Gives scripts access to signals, features, payloads, TCPs and the collision level, and runs the
 * steps of a set on request. Names are looked up in the installation at the time of the call, and
 * a name or value that doesn't fit throws a failure for the script. Pulses are the one state kept
 * here: setOutput and pulseOutput share a map of their pending ends.
 */
import { IoType } from '@/shared/robot/constants'
import { fits, numbers } from '@/shared/wire/shape'
import { TOOL_NAMES, BASE_NAMES } from '@/shared/geometry/target'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { stepsOfSet } from '../backend/set-test'
import { featuresOf } from '../backend/features'
import type { Box } from '../box'
import { failure } from '../controller/failure'
import { NO_PAYLOAD, payloadOf } from '../controller/payload'
import { subject, type ScriptFunctions } from '../subject'

const HIGHEST_COLLISION_LEVEL = 10

function found<Entry extends { name: string }>(
  what: 'feature' | 'TCP' | 'payload',
  entries: Entry[],
  name: string,
) {
  // The name must match exactly, and the first match counts.
  const entry = entries.find((one) => one.name === name)
  if (!entry) throw failure(`There is no ${what} {}`, name)
  return entry
}

/** What scripts read and set by the names of the installation. */
function lua(box: Box): ScriptFunctions {
  const { arm, installation, signals, timers } = box
  /** By pin: what ends the wait for the end of its pulse. */
  const pulses = new Map<string, () => void>()

  /** What is set last counts: the end of an earlier pulse doesn't undo it. */
  function setOutput(name: string, value: unknown) {
    if (typeof value !== 'number' && typeof value !== 'boolean')
      throw failure('{} takes a number, true or false', name)
    signals.set(name, 'output', value)
    // The key is the pin's default name, so a pulse is also found when the same pin is set by
    // another name.
    pulses.get(signals.named(name, 'output').defaultName)?.()
  }

  return {
    getSignal(name: string) {
      const { type, read } = signals.named(name)
      // Digital and boolean signals read as 1 or 0 and become true or false; others stay numbers.
      return type === IoType.DIGITAL || type === IoType.BOOLEAN ? read() === 1 : read()
    },
    setOutput,
    /** A pulse ends by itself, also after the program. */
    pulseOutput(name: string, level: boolean, seconds: number) {
      // The negated test also refuses NaN. Below 2e6 s the delay stays under 2e9 ms, within the
      // 2147483647 ms that a Node timer can take.
      if (!(seconds >= 0 && seconds < 2e6)) throw failure('A pulse takes a number of seconds')
      // This also cancels the pin's earlier pulse, so it has to come before the new end is stored.
      setOutput(name, level)
      const { defaultName, write } = signals.named(name, 'output')
      pulses.set(
        defaultName,
        timers.after(seconds * 1000, () => write(level ? 0 : 1)),
      )
    },

    getFeature(name: string) {
      // Names of the base and the tool win over features, and a feature moved by movedFeatures
      // wins over its pose in the installation. One that isn't defined counts as missing.
      if (BASE_NAMES.includes(name)) return NO_OFFSET
      if (TOOL_NAMES.includes(name)) return arm.pose
      const defined = featuresOf(box).filter(({ hasDefined }) => hasDefined)
      return box.movedFeatures.get(name) ?? found('feature', defined, name).pose
    },
    setCollisionLevel(level: number) {
      if (!Number.isInteger(level) || level < 0 || level > HIGHEST_COLLISION_LEVEL)
        throw failure('A collision level is from 0 to {}', HIGHEST_COLLISION_LEVEL)
      arm.collisionLevel = level
    },
    selectPayload(name: string) {
      arm.payload = payloadOf(found('payload', installation.data.payloads, name))
    },
    setPayload(mass: number, cog: number[]) {
      // A mass of 0 is fine, but NaN and infinity are not.
      if (!Number.isFinite(mass) || mass < 0 || !fits(cog, numbers(3)))
        throw failure('A payload is a mass and the three numbers of its centre')
      arm.payload = { ...NO_PAYLOAD, mass, cog }
    },
  }
}

export default subject({
  lua,
  luaOfProgram: ({ arm, installation }) => ({
    setTcp: (name: string) => void arm.mount(found('TCP', installation.data.tcps, name).offset),
  }),
  routes: (box) => ({
    'POST /api/program/set/test'(set) {
      // A level of 0 or none is passed on as -1.
      const collisionLevel = set.collisionLevel || -1
      // The steps run in order, and one that throws keeps the later ones from running.
      for (const { run } of stepsOfSet(box, { ...set, collisionLevel })) run()
      return true
    },
  }),
})
