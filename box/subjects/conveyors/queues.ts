import { isCovered, isUsable } from '@/shared/robot/conveyors'
import type { Box } from '../../box'
import { ACTIONS } from '../io-actions/actions'
import type { ConveyorRecord } from './records'

/** A workpiece that the controller has seen pass the sensor. */
export interface Workpiece {
  /** Of the encoder, at its leading edge. */
  count: number
  /** How many programs had been started by then. */
  run: number
}

export interface Queue {
  waiting: Workpiece[]
  /** The one that was taken last. */
  taken?: Workpiece
  /** The tracking of the taken workpiece hasn't come to an end. */
  isUnfinished?: boolean
  /** The run that has dealt with what it found at its start. */
  run?: number
}

interface Detector {
  key: string
  conveyor: ConveyorRecord
  isCovered(): boolean
}

/** The polarity of the input actions that tell every conveyor of a workpiece. */
const DETECTING: Partial<Record<string, number>> = { ConveyorTrack: 0, xConveyorTrack: 1 }

/** What the controller knows of the workpieces: by its inputs, its count and its calibrations, never from the belt. */
export class Queues {
  /** How many programs have been started. */
  run = 0
  private queues = new Map<number, Queue>()
  private detectors?: Detector[]
  /** At the last look. An input that is set up while it shows a workpiece makes no edge. */
  private covered = new Map<string, boolean>()

  constructor(private box: Box) {}

  of(id: number) {
    if (!this.queues.has(id)) this.queues.set(id, { waiting: [] })
    return this.queues.get(id)!
  }

  /** How far it is into the workspace, in m. */
  progressOf(workpiece: Workpiece, conveyor: ConveyorRecord) {
    const counted = this.countsSince(workpiece, conveyor)
    return counted / conveyor.tickPerMeter + conveyor.responseOffset - conveyor.silentLength
  }

  /** The foremost in the start window. Those that have left it are given up. */
  next(conveyor: ConveyorRecord) {
    const queue = this.of(conveyor.id)
    const progress = (one: Workpiece) => this.progressOf(one, conveyor)
    queue.waiting = queue.waiting.filter((one) => progress(one) <= conveyor.startupLength)
    return queue.waiting.find((one) => progress(one) >= 0)
  }

  look() {
    const before = this.covered
    this.detectors ??= this.findDetectors()
    this.covered = new Map(this.detectors.map(({ key, isCovered }) => [key, isCovered()]))
    const sensing = this.detectors
      .filter(({ key }) => this.covered.get(key) && before.get(key) === false)
      .map(({ conveyor }) => conveyor)
    for (const conveyor of new Set(sensing)) {
      this.next(conveyor) // or the queue of a conveyor that no program follows would grow for ever
      const queue = this.of(conveyor.id)
      // What the belt has carried back behind the sensor is seen again when it comes.
      const ahead = queue.waiting.filter((one) => this.countsSince(one, conveyor) > 0)
      queue.waiting = [...ahead, { count: this.box.belt.count, run: this.run }]
    }
  }

  rewire() {
    this.detectors = undefined
  }

  forget() {
    this.queues.clear()
  }

  private countsSince({ count }: Workpiece, { countsDown }: ConveyorRecord) {
    return (this.box.belt.count - count) * (countsDown ? -1 : 1)
  }

  private findDetectors() {
    const { installation, signals } = this.box
    const inputs = signals.all.filter(({ side }) => side === 'input')
    return installation.data.conveyors.filter(isUsable).flatMap((conveyor) =>
      inputs.flatMap(({ name, defaultName, action, read }): Detector[] => {
        const isOwn = name === conveyor.detectionIo
        const polarity = isOwn ? conveyor.actionTriggerType : DETECTING[ACTIONS.input[action]]
        if (polarity === undefined) return []
        const key = `${conveyor.id} ${defaultName} ${polarity}`
        return [{ key, conveyor, isCovered: () => isCovered(read() !== 0, polarity) }]
      }),
    )
  }
}
