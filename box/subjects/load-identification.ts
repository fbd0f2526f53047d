/*
 * Estimates mass and centre of the load from the torques that hold the joints still. Samples come
 * either from a recording while the arm moves or from three given points, and are kept under a
 * file name. A client then starts the identification with that name, asks until it is finished,
 * and fetches the result. The numbers are worked out at once, but held back for as long as
 * computing is meant to take.
 */
import { minus, times } from '@/shared/geometry/frame'
import type { Joints } from '@/shared/wire/robot'
import type { Box } from '../box'
import { isSixNumbers } from '../controller/arm'
import { Refused } from '../controller/arm-codes'
import { isWithin } from '../controller/arm-ways'
import { leastSquares } from '../controller/least-squares'
import { holdingTorques, type Load } from '../controller/sensors'
import { subject, type SdkCalls } from '../subject'

// The controller estimates the load from what the joints bear on a slow way.

interface Sample {
  joints: Joints
  torques: number[]
}

declare module '../subject' {
  interface LiveState {
    /** By the names of their files. `open` is the one that is being made. */
    torqueRecords: { files: Map<string, Sample[]>; open?: Sample[] }
  }
}

const SAMPLE_EVERY = 200 // ms
const MOST_SAMPLES = 5000
const MOST_FILES = 10
const COMPUTING = 3000 // ms
const RIPPLE = 0.02 // Nm
const LEAST_SPREAD = 0.05
const LIGHTEST = 0.01 // kg: less has no centre to speak of
const [FINISHED, STILL_COMPUTING, FAILED] = [0, 1, -1]

const CENTRE = [0, 0, 0]

/** The torques are linear in the mass, and in the mass times each coordinate of its centre. */
function loadFrom(samples: Sample[]): Load | undefined {
  // Each sample gives one equation for each joint, with four unknowns: the mass, and the mass
  // times x, y and z of the centre.
  const equations = samples.flatMap(({ joints, torques }) => {
    const bearing = (mass: number, cog = CENTRE) => holdingTorques(joints, { mass, cog })
    const [bare, centred] = [bearing(0), bearing(1)]
    // The first column is what 1 kg at the flange adds to the bare arm. The others are what moving
    // that 1 kg by one unit along an axis adds.
    const columns = [
      minus(centred, bare),
      ...CENTRE.map((_, axis) => minus(bearing(1, CENTRE.with(axis, 1)), centred)),
    ]
    return minus(torques, bare).map((value, joint) => ({
      row: columns.map((column) => column[joint]),
      value,
    }))
  })
  const [rows, values] = [equations.map(({ row }) => row), equations.map(({ value }) => value)]
  const found = leastSquares(rows, values, LEAST_SPREAD)
  if (!found) return undefined
  const [mass, ...moments] = found
  // The solution holds mass times centre, so it is divided by the mass: 2 and a moment of 0.1 give
  // 0.05. Ripple can push a tiny mass to 0 or below, which this test catches before the division.
  return mass < LIGHTEST ? { mass: 0, cog: CENTRE } : { mass, cog: times(moments, 1 / mass) }
}

function keep({ torqueRecords: { files } }: Box, name: string, samples: Sample[]) {
  // A map keeps the place of a key that is set again. Deleting it first moves the file to the end,
  // so that the oldest is the one dropped below.
  files.delete(name)
  files.set(name, samples)
  if (files.size > MOST_FILES) files.delete([...files.keys()][0])
}

function sample({ arm: { joints }, load, torqueRecords: { open } }: Box) {
  if (!open || open.length >= MOST_SAMPLES) return
  // Depends only on the sample's place and the joint, so equal recordings give equal results.
  const ripple = (joint: number) => RIPPLE * Math.sin(2.4 * open.length + joint)
  const torques = holdingTorques(joints, load).map((torque, joint) => torque + ripple(joint))
  open.push({ joints, torques })
}

function sdk(box: Box): SdkCalls {
  const { torqueRecords, options, timers } = box
  let job: { load?: Load; endsAt: number } = { endsAt: 0 }
  let stopSampling = () => {}
  const isComputing = () => performance.now() < job.endsAt

  return {
    getRobotManage: {
      async startRecord(fileName) {
        // A second start without a stop would otherwise leave two timers filling the new
        // recording.
        stopSampling()
        // The open list is the very one kept under the file name, so the samples are in the file
        // without a step at the end.
        keep(box, fileName, (torqueRecords.open = []))
        stopSampling = timers.every(SAMPLE_EVERY / options.pace, () => sample(box))
        return 0
      },
      async stopRecord() {
        stopSampling()
        torqueRecords.open = undefined
        return 0
      },
    },
    getRobotAlgorithm: {
      async payloadIdentify1(fileName) {
        const samples = torqueRecords.files.get(fileName)
        // Replaces the earlier job even if the file is unknown, so an old result can't be fetched
        // afterwards.
        job = {
          load: loadFrom(samples ?? []),
          endsAt: performance.now() + COMPUTING / options.pace,
        }
        return samples ? 0 : Refused.parameters
      },
      // Before the first job endsAt is 0 and there is no load, which gives FAILED.
      payloadCalculateFinished: async () =>
        isComputing() ? STILL_COMPUTING : job.load ? FINISHED : FAILED,
      async getPayloadIdentifyResult() {
        if (!job.load || isComputing()) throw new Error('There is no result')
        return [job.load.mass, job.load.cog]
      },
    },
  }
}

export default subject({
  live: () => ({ torqueRecords: { files: new Map() } }),
  sdk,
  routes: (box) => ({
    // What the joints would bear at the three points, if the controller was told the truth.
    'POST /api/installation/general/payload/generate-identify-file'(request) {
      const { limits, payload } = box.arm
      const points = [request.point1, request.point2, request.point3]
      // A point without six numbers or outside the limits gives false, and no file is written.
      if (!points.every((joints) => isSixNumbers(joints) && isWithin(limits, joints))) return false
      // Uses the payload set on the arm, whereas a recording uses the box's load.
      const samples = points.map((joints) => ({ joints, torques: holdingTorques(joints, payload) }))
      keep(box, request.fileName, samples)
      return true
    },
  }),
})
