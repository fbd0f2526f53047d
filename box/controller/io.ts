import { failure } from './failure'

const GROUPS = ['standard', 'tool', 'configurable', 'link'] as const
type Group = (typeof GROUPS)[number]
type Side = 'input' | 'output'

const PINS = 64

/** Digital and analog signals. What nothing is wired to stays as it is. */
export class Io {
  private masks = new Map<string, bigint>()
  readonly analog = {
    standard: { input: [0.02, 0.02, 4.01, 4.01], output: [0, 0, 4, 4] },
    tool: { input: [0.01, 0.01], output: [0, 0] },
  }

  /** Which of the tool's pins work as outputs, a bit each, and whether they have a voltage to give. */
  toolConnector = () => ({ outputs: 0n, hasVoltage: false })

  /** All pins of a side; they have 64 bits. A pin of the tool that works as an output reads its own level. */
  bits(group: Group, side: Side) {
    const written = this.written(group, side)
    if (group !== 'tool' || side !== 'input') return written
    const { outputs, hasVoltage } = this.toolConnector()
    return (written & ~outputs) | (hasVoltage ? this.written(group, 'output') & outputs : 0n)
  }

  read(group: Group, side: Side, pin: number) {
    return ((this.bits(group, side) >> bit(group, pin)) & 1n) === 1n
  }

  write(group: Group, side: Side, pin: number, isOn: boolean) {
    const mask = 1n << bit(group, pin)
    const others = this.written(group, side) & ~mask
    this.masks.set(`${group} ${side}`, isOn ? others | mask : others)
  }

  private written(group: Group, side: Side) {
    return this.masks.get(`${group} ${side}`) ?? 0n
  }
}

/** Scripts name pins: what doesn't exist is refused. */
function bit(group: Group, pin: number) {
  const exists = GROUPS.includes(group) && Number.isInteger(pin) && pin >= 0 && pin < PINS
  if (!exists) throw failure('There is no pin {} of "{}"', pin, group)
  return BigInt(pin)
}
