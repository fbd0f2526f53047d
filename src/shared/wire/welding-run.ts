import type { Joints, Pose } from './robot'

/** The answers to a job that asks how it is to run. With the welder on, "as taught" is a real weld. */
export const RunMode = { cancelled: 0, asTaught: 1, fast: 2 } as const

/** Whether the next run of a job begins where the last one was stopped. */
export interface StopParameters {
  rebound: boolean
  /** How far before the stop the run begins again, in m. */
  rebound_distance: number
  line_number: number | string
  previous_line_number: number | string
  q: Joints
  tcp_pose: Pose
}

declare global {
  interface BoxApi {
    /** False: no run was stopped within a seam. */
    'POST /api/welding/reference-point/send-stop-parameters': (body: StopParameters) => boolean
  }
}
