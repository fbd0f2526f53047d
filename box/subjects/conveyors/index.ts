/*
 * Adds the conveyors to the box: their records in the installation, a belt that outlasts it, and
 * the queues and calibration drafts that are kept live. The belt reports its sensor, which sets an
 * input, and the queues look at the inputs for edges. A timer repeats this for belts that run and
 * inputs that change unannounced. The switches let a user or a test move the belt directly.
 */
import type { Vector } from '@/shared/geometry/frame'
import { isUsable } from '@/shared/robot/conveyors'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject } from '../../subject'
import { Belt, TRUTH } from './belt'
import type { Calibration } from './calibration'
import { Queues } from './queues'
import { changeConveyor, factoryConveyors, type ConveyorRecord } from './records'
import { routes } from './routes'
import { trackingFunctions } from './tracking'

declare module '../../subject' {
  interface InstallationData {
    conveyors: ConveyorRecord[]
  }
  interface LastingState {
    belt: Belt
  }
  interface LiveState {
    workpieceQueues: Queues
    /** By the id of their conveyor. */
    conveyorCalibrations: Map<number, Calibration>
  }
  interface Switches {
    /** In m/s: 0 stops it, and below that it runs backwards. */
    setBeltSpeed(speed: number): void
    /** At once, by so many m. */
    moveBelt(distance: number): void
    /** Lays a workpiece on the belt, with its middle 0.1 m before the sensor. */
    layWorkpiece(): void
    clearBelt(): void
    /** The middle of the top of the latest one, in the base; null without any. */
    getWorkpiecePlace(): Vector | null
    enableConveyor(id: number, isEnabled: boolean): void
  }
}

const LOOK = 20 // ms
const MOST = 10 // m, and m/s

/**
 * Both limits are allowed, and so are negative values, for a belt that runs backwards. NaN fails
 * the comparison and is refused too.
 */
function within(value: number) {
  if (Math.abs(value) <= MOST) return value
  throw new Refusal(400, `No more than ${MOST}`, `不能超过 ${MOST}`)
}

function start({ belt, io, program, signals, timers, workpieceQueues: queues }: Box) {
  belt.whenSensed = (isCovered) => {
    // Notes the levels before the input changes. An edge needs an earlier look that saw the input
    // uncovered, and after a rewiring there may have been none.
    queues.look()
    signals.set(TRUTH.sensorInput, 'input', isCovered)
  }
  // Only leaving the stopped state starts a new run. A program that goes on after a pause keeps
  // its number, so workpieces queued before the pause still belong to the run.
  let wasStopped = true
  program.on('state', (state) => {
    if (wasStopped) queues.run++
    wasStopped = state === 'Stopped'
  })
  // The first look only sets the levels to compare with, so an input that is already on queues
  // nothing.
  queues.look()
  timers.every(LOOK, () => {
    belt.catchUp()
    queues.look() // an input on a bus changes without a word
    if (io.read('standard', 'output', TRUTH.feederPin)) belt.feed()
  })
}

export default subject({
  installation: { conveyors: factoryConveyors },
  lasting: ({ options }) => ({ belt: new Belt(options.pace) }),
  live: (box) => ({ workpieceQueues: new Queues(box), conveyorCalibrations: new Map() }),
  names: ({ installation }) => ({
    conveyor: () => installation.data.conveyors.filter(isUsable).map(({ id }) => String(id)),
  }),
  routes,
  luaOfNodes: trackingFunctions,
  topics: ({ belt }) => ({ enc_tick_count: () => [belt.count] }),
  switches(box) {
    const { belt } = box
    return {
      setBeltSpeed(speed) {
        // The time up to now has to be travelled at the old speed before the new one is set.
        belt.catchUp()
        belt.speed = within(speed)
      },
      moveBelt: (distance) => belt.moveBy(within(distance)),
      layWorkpiece: () => belt.lay(),
      clearBelt: () => belt.clear(),
      getWorkpiecePlace() {
        // The belt moves only when it is brought up to date, so without this the place would be
        // that of the last look.
        belt.catchUp()
        return belt.places.at(-1) ?? null
      },
      enableConveyor: (id, enable) => void changeConveyor(box, id, { enable }),
    }
  },
  on: (box) => ({
    started: () => start(box),
    inputSet: () => box.workpieceQueues.look(),
    installationChanged: () => box.workpieceQueues.rewire(),
    installationReplaced() {
      // Queued counts and drafts belong to the replaced conveyors, and the new ones may have the
      // same ids with other calibrations.
      box.workpieceQueues.forget()
      box.conveyorCalibrations.clear()
    },
    signalRenamed(from, to) {
      // Records refer to their sensor by name, so each one that uses the old name has to follow,
      // disabled conveyors included.
      for (const { id, detectionIo } of box.installation.data.conveyors)
        if (detectionIo === from) changeConveyor(box, id, { detectionIo: to })
    },
  }),
  since: {
    conveyors: ['/api/installation/general/conveyor-track/'],
    benchmarkSpeedVersion: ['/api/installation/general/conveyor-track/set-speed'],
  },
})
