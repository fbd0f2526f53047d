import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import { failureText } from '../../controller/failure'
import { nameUsed, Refusal } from '../../doors/refusal'
import type { InstallationData } from '../../subject'

/** By `interfaceType`. */
export const BUSES: Record<number, string | undefined> = {
  [InterfaceType.modbus]: 'MODBUS',
  [InterfaceType.profinet]: 'PROFINET',
  [InterfaceType.ethernetIp]: 'EIP',
}

export type Side = 'input' | 'output'

/** What a subject tells of an input or output that it has. */
export interface SignalSource {
  /** The pin, or what stands for it on a bus. An input and an output that share it are one thing, with one name. */
  defaultName: string
  side: Side
  type: IoType
  /** An `InterfaceType`. */
  interfaceType: number
  /** The signal's number among those of its kind at the controller. */
  index: number
  /** The view of the I/O setup that lists it, such as "Digital". Without one it isn't offered there, nor to programs. */
  view?: string
  /** `vaType` 1: in V, 2: in mA. */
  range?: { min: number; max: number; vaType?: 1 | 2 }
  /** On and off are 1 and 0. */
  read(): number
  write(value: number): void
  /** Of an output on a bus: its device can't be reached. */
  isFailing?(): boolean
}

/** What the installation says of a signal. */
export interface SignalSetting {
  name: string
  /** An action for each side, since a signal of a bus may have both sides. */
  inputAction?: number
  outputAction?: number
  enableStatus: 0 | 1 | 2
  /** For the output's action at a waypoint: the variable, and how near each joint must be, in rad. */
  waypoint?: { name: string; threshold: number }
}

export type Signal = SignalSource & SignalSetting & { action: number }

export const isDigital = ({ type }: SignalSource) =>
  type === IoType.DIGITAL || type === IoType.BOOLEAN

/** Every input and output of the box. Each list of I/O is a view of this. */
export class Signals {
  constructor(private box: Box) {}

  /** The box's own pins come first. */
  private get sources() {
    const { box } = this
    return box.subjects
      .flatMap(({ signals }) => signals?.(box) ?? [])
      .sort((a, b) => Number(a.interfaceType in BUSES) - Number(b.interfaceType in BUSES))
  }

  private withSetting = (source: SignalSource): Signal => {
    const setting = this.box.installation.data.signals[source.defaultName]
    const action = setting?.[`${source.side}Action`] ?? 0
    return { ...source, name: source.defaultName, enableStatus: 0, ...setting, action }
  }

  /** Asked for many times a second. Only with the installation does a bus gain or lose signals. */
  get all(): readonly Signal[] {
    const { data } = this.box.installation
    if (this.known?.data !== data) this.known = { data, all: this.sources.map(this.withSetting) }
    return this.known.all
  }
  private known?: { data: InstallationData; all: Signal[] }

  /** The signals with an action. */
  bound(side: Side) {
    return this.all.filter((signal) => signal.side === side && signal.action)
  }

  /** By its name, or else by its pin. */
  named(name: string, side?: Side) {
    const signals = this.all.filter((signal) => !side || signal.side === side)
    const signal =
      signals.find((one) => one.name === name) ?? signals.find((one) => one.defaultName === name)
    if (signal) return signal
    throw new Refusal(
      400,
      failureText(`There is no ${side ?? 'signal'} {}`, name),
      `信号 ${name} 不存在`,
    )
  }

  /** Gives an input or output a value that it can have. */
  set(name: string, side: Side, value: number | boolean) {
    const signal = this.named(name, side)
    if (!canHave(signal, Number(value))) {
      throw new Refusal(400, failureText("{} can't be {}", name, value), `${name} 不能为 ${value}`)
    }
    if (signal.isFailing?.())
      throw new Refusal(
        400,
        failureText('The device of {} does not take it', name),
        `${name} 的设备无法写入`,
      )
    signal.write(Number(value))
    if (side === 'input') this.box.emit('inputSet')
  }

  /** No signal, of whatever kind, has the name or the pin of another. */
  refuseTaken(name: string, ownPin?: string) {
    const others = this.all.filter(({ defaultName }) => defaultName !== ownPin)
    if (others.some((other) => other.name === name || other.defaultName === name)) {
      throw nameUsed()
    }
  }

  /** Changes the installation. An empty name gives the pin's back. */
  configure(name: string, changed: Partial<SignalSetting>) {
    const { name: from, defaultName } = this.named(name)
    const to = (changed.name ?? from) || defaultName
    this.refuseTaken(to, defaultName)
    const { installation } = this.box
    const { signals } = installation.data
    const setting = { ...signals[defaultName], ...changed, name: to }
    installation.set({ signals: { ...signals, [defaultName]: setting } })
    if (to !== from) this.box.emit('signalRenamed', from, to)
  }
}

export function canHave(signal: Signal, value: number) {
  const { type, range } = signal
  if (isDigital(signal)) return value === 0 || value === 1
  if (type === IoType.INTEGER && !Number.isInteger(value)) return false
  return range ? value >= range.min && value <= range.max : Number.isFinite(value)
}
