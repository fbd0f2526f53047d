import { frameOf, plus, poseOf, product, times } from '@/shared/geometry/frame'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { PointPlace } from '@/shared/wire/named'
import type { Pose } from '@/shared/wire/robot'
import type { Box } from '../box'
import { isSixNumbers } from '../controller/arm'
import { failure } from '../controller/failure'
import { noPose } from '../doors/refusal'
import { subject, type Routes, type ScriptFunctions } from '../subject'

declare module '../subject' {
  interface LastingState {
    /** By how much a camera has found the pallet displaced, by the name of its variable. */
    corrections: Map<string, Pose>
  }
  interface LiveState {
    /** Where the present run has put features: the reference point of a pallet, the feature of a marker. */
    movedFeatures: Map<string, Pose>
  }
  interface Switches {
    /** Along and about the axes of the base. A new name joins the list. */
    setCorrection(name: string, pose: number[]): void
  }
}

/** A pallet as its script hands it to the box, in m. */
export interface Grid {
  corners: Pose[]
  /** Places from the first corner to the second, and to the fourth. */
  rows: number
  columns: number
  layers: number
  height: number
}

export const countOf = ({ rows, columns, layers }: Grid) => rows * columns * layers

/** `number` counts from 1: row after row, and layer upon layer, straight up. All are turned as the first corner is. */
export function placeIn({ corners, rows, columns, height }: Grid, number: number): Pose {
  const index = number - 1
  const along = (index % rows) / (rows - 1) || 0
  const across = (Math.floor(index / rows) % columns) / (columns - 1) || 0
  const weights = [
    (1 - along) * (1 - across),
    along * (1 - across),
    along * across,
    (1 - along) * across,
  ]
  const lift = [0, 0, Math.floor(index / (rows * columns)) * height]
  const place = corners.reduce(
    (sum, corner, i) => plus(sum, times(corner.slice(0, 3), weights[i])),
    lift,
  )
  return [...place, ...corners[0].slice(3)]
}

function corrected(pose: Pose, by: Pose) {
  const [place, shift] = [frameOf(pose), frameOf(by)]
  return poseOf({
    place: plus(place.place, shift.place),
    rotation: product(shift.rotation, place.rotation),
  })
}

const luaOfNodes = ({ movedFeatures, corrections }: Box): ScriptFunctions => ({
  /** `value`: of the correction variable, if the program has given it one. */
  goToPalletPlace(feature: string, grid: Grid, number: number, variable?: string, value?: unknown) {
    const correction = variable ? (value ?? corrections.get(variable)) : NO_OFFSET
    if (!isSixNumbers(correction)) throw failure('The correction {} holds no pose', variable)
    movedFeatures.set(feature, corrected(placeIn(grid, number), correction))
  },
  leavePallet: (feature: string) => void movedFeatures.delete(feature),
})

function waypointAt({ pose, jointPositions: position, tcpOffset }: PointPlace) {
  if (!isSixNumbers(pose)) throw noPose()
  return {
    hasDefined: true,
    pose,
    position,
    tcpOffset: isSixNumbers(tcpOffset) ? tcpOffset : NO_OFFSET,
  }
}

const correctionsOf = ({ corrections, named }: Box) => [
  ...new Set([...corrections.keys(), ...named.offsetVariables]),
]

function routes(box: Box): Routes {
  const { named, tree } = box
  function changed<Reply>(reply: Reply) {
    tree.reviewIfShown()
    return reply
  }
  return {
    'PUT /api/program/pallet/addReferencePoint'(corner) {
      const at = { ...waypointAt(corner), imgSrc: corner.imgSrc }
      const { name, wayPoints } = named.makeReferencePoint(at)
      const [approache, toolAction, exit] = wayPoints
      return changed({ referencePoint: { name, pose: at.pose }, approache, toolAction, exit })
    },
    'PUT /api/program/pallet/update-reference-point'(point) {
      named.placeReferencePoint(point.name, waypointAt(point))
      return changed(true)
    },
    'DELETE /api/program/pallet/delete-reference-point'({ name }) {
      named.delete('referencePoint', [name])
      return changed(true)
    },
    'POST /api/program/pallet/clone'(original) {
      const { referencePoint, ...pallet } = named.makePallet(original.name, waypointAt(original))
      const feature = { pose: original.pose }
      return changed({ pallet, referencePoint: { name: referencePoint!.name, feature } })
    },
    'GET /api/program/pallet/visual-correction-variable': () => correctionsOf(box),
  }
}

export default subject({
  lasting: () => ({ corrections: new Map([['camera_offset', NO_OFFSET]]) }),
  live: () => ({ movedFeatures: new Map() }),
  names: (box) => ({ correction: () => correctionsOf(box) }),
  routes,
  luaOfNodes,
  switches: ({ corrections }) => ({
    setCorrection(name, pose) {
      if (!isSixNumbers(pose)) throw failure('A pose has six values')
      corrections.set(name, pose)
    },
  }),
  on({ program, movedFeatures, named }) {
    program.on('state', (state) => {
      if (state === 'Stopped') movedFeatures.clear()
      // The sequence after a stop runs outside the pallet.
      if (state === 'Aborting')
        for (const name of named.names('referencePoint')) movedFeatures.delete(name)
    })
    return {}
  },
  since: {
    palletClone: ['/api/program/pallet/clone'],
    palletCorrection: ['/api/program/pallet/visual-correction-variable'],
  },
})
