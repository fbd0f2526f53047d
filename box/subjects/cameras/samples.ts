import { composed, inverted, plus, poseOf, rotationAbout } from '@/shared/geometry/frame'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Joints } from '@/shared/wire/robot'
import { lineWay, type Limits } from '../../controller/arm-ways'
import { RED_FRAME, seesBoard } from './board'
import { boardAt, flangeAt, type Mount } from './mounting'

const SAMPLES = 23
const TILT = 0.22 // rad
const TWIST = 0.3 // rad
const LIFT = 0.02 // m
const ROUNDS = 3

/** The capture pose, then rounds about the board's centre: so that stays where it is in the picture. */
function flangePoses(mount: Mount, capture: Joints) {
  const { place } = boardAt(mount, capture)
  const flange = composed(
    inverted({ place, rotation: rotationAbout([0, 0, 0]) }),
    flangeAt(capture),
  )
  return Array.from({ length: SAMPLES - 1 }, (_, index) => {
    const angle = (2 * Math.PI * ROUNDS * index) / (SAMPLES - 1)
    const turn = [TILT * Math.cos(angle), TILT * Math.sin(angle), TWIST * Math.sin(index)]
    const lift = [0, 0, LIFT * Math.cos(2 * index)]
    return poseOf(composed({ rotation: rotationAbout(turn), place: plus(place, lift) }, flange))
  })
}

/** Nothing unless the board lies in the red frame, and the arm reaches each pose without another posture. */
export function samplesFrom(mount: Mount, capture: Joints, limits: Limits) {
  if (!seesBoard(mount, capture, RED_FRAME)) return undefined
  const samples = [capture]
  for (const pose of flangePoses(mount, capture)) {
    const way = lineWay(capture, pose, { tcpOffset: NO_OFFSET, limits })
    if (typeof way === 'number') return undefined
    samples.push(way.at(way.length))
  }
  return samples
}
