import type { TrajectoryPoints } from '@/shared/wire/socket'
import type { state } from '@/store'

/** What is drawn around the arm: lengths in m, places and poses in its base. */
export type Overlay =
  | { kind: 'disc'; pose: Numbers; color: string; opacity: number }
  | { kind: 'box'; pose: Numbers; size: number[]; color: string; opacity: number }
  /** A part of the tool: its place is in the frame of the flange. */
  | { kind: 'sphere'; place: Numbers; radius: number; opacity: number }
  | { kind: 'points'; places: readonly Numbers[] }
  /** A smooth one passes its places in a curve. */
  | { kind: 'line'; places: readonly Numbers[]; isSmooth: boolean }

type Numbers = readonly number[]

export type PlaneItem = (typeof state.data.cachePlanesList)[number]
export type BoxItem = (typeof state.data.cacheBoxesList)[number]
export interface ToolSphereItem {
  pose: Numbers
  r?: number
  opacity?: number
}

const GREY = '#DDDDDD'

export const planeOverlay = ({ pose, color = GREY, opacity = 1 }: PlaneItem): Overlay => ({
  kind: 'disc',
  pose,
  color,
  opacity,
})

export const boxOverlay = ({ pose, width, height, depth, ...look }: BoxItem): Overlay => ({
  kind: 'box',
  pose,
  size: [width, depth, height],
  color: look.color ?? GREY,
  opacity: look.opacity ?? 1,
})

export const toolSphereOverlay = ({ pose, r = 0, opacity = 0.5 }: ToolSphereItem): Overlay => ({
  kind: 'sphere',
  place: pose.slice(0, 3),
  radius: r,
  opacity,
})

export interface Path {
  points: readonly Numbers[]
  lines: readonly (readonly Numbers[])[]
}

/** The path of a program that the backend holds; it tells it piece by piece. */
export const trajectoryPath = (pieces: readonly TrajectoryPoints[]): Path => ({
  points: pieces.flatMap(({ points }) => points),
  lines: pieces.map(({ trajectoryPoints }) => trajectoryPoints),
})

export const pathOverlays = ({ points, lines }: Path, isSmooth: boolean) => ({
  point: points.length ? [{ kind: 'points', places: points } satisfies Overlay] : [],
  line: lines
    .map((places) => places.filter((place, i) => !isSame(place, places[i - 1])))
    .filter(({ length }) => length > 1)
    .map((places) => ({ kind: 'line', places, isSmooth }) satisfies Overlay),
})

/** A smooth line through the same place twice would have a kink there. */
const isSame = (place: Numbers, before?: Numbers) =>
  [0, 1, 2].every((axis) => Math.abs(place[axis] - (before?.[axis] ?? NaN)) < 1e-6)
