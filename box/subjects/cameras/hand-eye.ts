import {
  composed,
  cross,
  inverted,
  lengthOf,
  minus,
  poseOf,
  rotated,
  turnOf,
  unit,
  type Frame,
  type Vector,
} from '@/shared/geometry/frame'
import { Mounting } from '@/shared/robot/cameras'
import { leastSquares } from '../../controller/least-squares'
import type { Mount } from './mounting'

export interface Sighting {
  /** In the base. */
  flange: Frame
  /** In the camera. */
  board: Frame
}

const AXES = [0, 1, 2]
const WORST_TURN = 0.01 // rad: sightings that disagree by more are of another mounting

/**
 * Where the camera is, from sightings alone. Between two of them its holder has moved by A and the board, as seen, by
 * B: the camera's frame X makes AX = XB. Nothing when no frame does.
 */
export function solveHandEye(type: number, sightings: Sighting[]): Mount | undefined {
  // A fixed camera is held by the base, which moves about a board on the flange.
  const holderOf = ({ flange }: Sighting) => (type === Mounting.fixed ? inverted(flange) : flange)
  const moves = sightings.flatMap((from, index) =>
    sightings.slice(index + 1).map((to) => ({
      held: composed(inverted(holderOf(to)), holderOf(from)),
      seen: composed(to.board, inverted(from.board)),
    })),
  )

  // The rotation turns the axis of each seen move into that of the holder's.
  const heldTurns = moves.map(({ held }) => turnOf(held.rotation))
  const seenTurns = moves.map(({ seen }) => turnOf(seen.rotation))
  const rowOf = (axis: number) =>
    leastSquares(
      seenTurns,
      heldTurns.map((turn) => turn[axis]),
    )
  const [x, y] = [rowOf(0), rowOf(1)]
  if (!x || !y) return undefined
  const z = unit(cross(x, y))
  const rotation = [unit(x), cross(z, unit(x)), z]
  const fits = (turn: Vector, move: number) =>
    lengthOf(minus(rotated(rotation, turn), heldTurns[move])) < WORST_TURN
  if (!seenTurns.every(fits)) return undefined

  const place = leastSquares(
    moves.flatMap(({ held }) => AXES.map((i) => held.rotation[i].with(i, held.rotation[i][i] - 1))),
    moves.flatMap(({ held, seen }) => minus(rotated(rotation, seen.place), held.place)),
  )
  return place && { type, pose: poseOf({ rotation, place }) }
}
