/*
 * Takes one conveyor through a calibration and holds what was gathered on the way: wiring, edges,
 * taught points and result. `start` empties these, `compute` has the box calculate from what it
 * was sent, and `apply` asks it to take the outcome over. The orders to the box go through one
 * queue, so each sees the state that the one before it left; `goTo` acts at once. The quick wizard
 * sends its detection with the first point, the workpiece wizard when the detection ends.
 */
import { shallowReactive } from 'vue'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { conveyorTrackApi as api } from '@/shared/paths'
import { queue } from '@/shared/waiting/queue'
import type { ConveyorResult, ConveyorTrack, ConveyorWiring } from '@/shared/wire/conveyors'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { sendWiring } from './calls'
import { clashOf, workpieceCountOf, type Edges, type TeachPoint } from './measuring'

export type WizardName = 'quick' | 'workpiece' | 'encoder'
export type StepName = 'start' | 'encoder' | 'sensor' | 'detection' | 'teaching' | 'finish'

export const POINT_NAMES = [
  'Teach Start Point',
  'Teach Window End Point ',
  'Teach End Point',
] as const

const warn = (title: string, text: string) => void tell(text, { title, button: t('Ok') })
const warnOfEncoder = () =>
  warn(
    t('No encoder change detected'),
    t('No tracking encoder count change detected. Check installation and retry.'),
  )

const fresh = () => ({
  /** What the box has taken for this calibration. */
  wiring: {} as Partial<ConveyorWiring>,
  edges: {} as Edges,
  /** The points that are taught, from the first on. */
  points: [] as TeachPoint[],
  result: undefined as ConveyorResult | undefined,
})

/** One way through a wizard. Nothing of it is in the installation before its Apply. What the box refuses rejects. */
export function newRun(wizard: WizardName, stored: () => ConveyorTrack) {
  // The id is fixed for the run, whereas `stored` is asked again at each use of `conveyor`.
  const { id } = stored()
  // Only the fields themselves are reactive, so a change has to replace an array or object; a push
  // into `points` would go unnoticed.
  const state = shallowReactive({ step: 'start' as StepName, ...fresh() })
  const conveyor = () => ({ ...stored(), ...state.wiring })
  const inTurn = queue()

  function calculate() {
    if (wizard !== 'encoder') return $service(api.calculaCalib, 'post', { id })
    // Both points must have been taught, or reading `pose` throws.
    const [start, end] = state.points
    return $service(api.calculaEncoder, 'post', {
      id,
      startPose: start.pose,
      startEncoderNum: start.count,
      endPose: end.pose,
      endEncoderNum: end.count,
    })
  }

  /** The silent zone ends at this count. */
  async function sendDetection(count: number) {
    // Both edges must be known. With the workpiece at the sensor from 1000 to 1400 and `count` at
    // 3000, this sends 2000 and 400. The silent count keeps its sign on a belt that counts down;
    // the workpiece count has none.
    const reply = await $service(api.setSilentEncoderCount, 'post', {
      id,
      silentEncoderCount: count - state.edges.leading!,
      workpieceEncoderCount: workpieceCountOf(state.edges)!,
    })
    const line = 'Conveyor quick calibration setting silent length jump failed'
    if (!reply) writeLog(line, { level: 'ERROR' })
    demandYes(reply)
  }

  return {
    id,
    wizard,
    state,
    conveyor,
    pointCount: wizard === 'quick' ? 3 : 2,
    hasResults: () => !!state.points.length || workpieceCountOf(state.edges) !== undefined,

    start: () =>
      inTurn(async () => {
        // Asked first, so that a refusal leaves the earlier results in place. The step isn't part
        // of `fresh` and stays as it is.
        demandYes(await $service(api.startCalib, 'post', { id }))
        Object.assign(state, fresh())
      }),

    wire: (changes: Partial<ConveyorWiring>) =>
      inTurn(async () => {
        // `conveyor()` includes the wiring of this run, so the old input that is sent is the one
        // the box took last, not the stored one.
        await sendWiring(conveyor(), changes, false)
        state.wiring = { ...state.wiring, ...changes }
        state.edges = {} // they were those of another input
      }),

    /** False: the belt hasn't moved since the workpiece came to the sensor. */
    endDetection: (count: number) =>
      inTurn(async () => {
        // Points belong to one detection, so they go even if the check below ends this one.
        state.points = []
        if (count === state.edges.leading) {
          state.edges = { isDetected: true }
          warnOfEncoder()
          return false
        }
        if (wizard !== 'quick') await sendDetection(count)
        return true
      }),

    takePoint: (place: number, point: TeachPoint) =>
      inTurn(async () => {
        // A point that is taught again isn't compared with its own former self.
        const clash = clashOf(state.points, place, point)
        if (clash?.shares === 'count') return warnOfEncoder()
        if (clash) {
          const [own, other] = [place, clash.other].map((at) => t(POINT_NAMES[at]).trim())
          const text = t('%1 and %2 cannot be the same waypoint. Reset.', own, other)
          return warn(t('Invalid Waypoint'), text)
        }
        const body = { id, positionType: place, tcpPose: point.pose, encoderNum: point.count }
        // In the other wizards a point stays here until `calculate` needs it.
        if (wizard === 'quick') {
          if (place === 0) await sendDetection(point.count) // the belt has gone on since the detection
          await $service(api.setPosition, 'post', body)
        }
        // Reached only once the requests have gone through. With two points, place 2 adds a third
        // and place 0 replaces the first.
        state.points = state.points.toSpliced(place, 1, point)
      }),

    compute: () =>
      inTurn(async () => {
        const result = await calculate()
        // Checked before it is stored, so a refused calculation doesn't replace an earlier result.
        demandYes(result)
        state.result = result!
      }),

    apply: () => inTurn(async () => demandYes(await $service(api.applyCalib, 'post', { id }))),

    goTo(step: StepName) {
      // Leaving the last step of the quick wizard means teaching all points anew; the edges stay,
      // and so does the wiring.
      if (wizard === 'quick' && state.step === 'finish') state.points = []
      state.step = step
    },
  }
}
export type Run = ReturnType<typeof newRun>
