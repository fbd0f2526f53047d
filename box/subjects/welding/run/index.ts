import { Refusal } from '../../../doors/refusal'
import { subject } from '../../../subject'
import { runJob } from './job'
import { Retract } from './retract'

declare module '../../../subject' {
  interface LiveState {
    weldRetract: Retract
  }
}

const LONGEST_RETRACT = 0.02 // m

/** The run of a Welding node. */
export default subject({
  live: (box) => ({ weldRetract: new Retract(box) }),
  luaOfNodes: (box) => ({
    /** `seams`: the JSON texts of their stored forms. */
    runWelding(isWelderOn: boolean, seams: string[]) {
      const stored = seams.map((seam) => JSON.parse(seam))
      return runJob(box, this, stored, isWelderOn)
    },
  }),
  routes: ({ weldRetract }) => ({
    // The box knows the place of the stop itself.
    'POST /api/welding/reference-point/send-stop-parameters'({ rebound, rebound_distance }) {
      if (!(rebound_distance >= 0 && rebound_distance <= LONGEST_RETRACT))
        throw new Refusal(400, 'The distance must be from 0 to 20 mm', '距离应在 0 到 20 mm 之间')
      return weldRetract.set(rebound ? rebound_distance : undefined)
    },
  }),
})
