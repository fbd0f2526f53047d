import type { SafetyIo } from '@/shared/wire/safety'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { terminalsOf } from '../signals/pins'
import type { Side, SignalSource } from '../signals/table'

/** How many safety signals this type of box has on each side. An installation holds those of the largest. */
export const countOf = ({ options }: Box) => terminalsOf(options).configurable.input.length / 2

/** A safety signal has two configurable pins, at opposite terminals. The first one counts. */
export function pinsOf(box: Box, ioNum: number) {
  const count = countOf(box)
  if (Number.isInteger(ioNum) && ioNum >= 0 && ioNum < count) return [ioNum, ioNum + count]
  throw new Refusal(400, `There is no safety signal ${ioNum}`, `安全信号 ${ioNum} 不存在`)
}

/** The signals that this box has pins for. */
export const wired = (box: Box, io: SafetyIo, side: Side) =>
  io[`${side}IoSetting`].slice(0, countOf(box))

/** The safety signals of this box, each with the names of its pins. */
export function withPinNames(box: Box, io: SafetyIo): SafetyIo {
  const named = (side: Side) => {
    const names = terminalsOf(box.options).configurable[side]
    return wired(box, io, side).map((signal) => ({
      ...signal,
      ioName: pinsOf(box, signal.ioNum)
        .map((pin) => names[pin])
        .join(),
    }))
  }
  return { inputIoSetting: named('input'), outputIoSetting: named('output') }
}

/** The safety function in force of a configurable pin, 0 without one. */
export const safetyActionOf = (box: Box, { side, index }: SignalSource) =>
  wired(box, box.installation.inForce.io, side)[index % countOf(box)]?.actionEnum ?? 0
