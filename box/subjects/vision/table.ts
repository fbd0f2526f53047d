import {
  frameOf,
  lengthOf,
  minus,
  pointIn,
  poseOf,
  times,
  type Frame,
} from '@/shared/geometry/frame'
import type { Pose } from '@/shared/wire/robot'
import { pause } from '@/shared/waiting/pause'
import type { Box } from '../../box'
import { isInView, pictureOf, rectangle, seenBy, type Thing } from '../cameras/picture'
import { MARKER } from '../features/records'

/** What lies before the cameras: the middle of each one's top, with z upwards. Nothing: it was taken away. */
export interface Table {
  workpiece?: Pose
  marker?: Pose
}
export type Item = keyof Table

/** Workpiece and marker are in view from home. A bare flange can reach the tall workpiece. */
export const FIRST_PLACES: Required<Table> = {
  workpiece: [0.44, 0.41, 0.12, 0, 0, 0],
  marker: MARKER.pose,
}
export const MARKER_ID = '7'

const [DARK, LIGHT] = ['#16181b', '#f4f4f0']
const CELL = 0.008 // m
const CODE = ['1101', '0100', '1110', '0011']

const PATCHES: Record<Item, Thing['patches']> = {
  workpiece: [
    { corners: rectangle(0.04, 0.026), colour: '#d8a13a' },
    { corners: rectangle(0.008, 0.008, [0.01, 0]), colour: '#5a4216' },
  ],
  marker: [
    { corners: rectangle(8 * CELL, 8 * CELL), colour: LIGHT },
    { corners: rectangle(6 * CELL, 6 * CELL), colour: DARK },
    ...CODE.flatMap((row, y) =>
      Array.from(row).flatMap((bit, x) => {
        const corners = rectangle(CELL, CELL, [(x - 1.5) * CELL, (y - 1.5) * CELL])
        return bit === '1' ? [{ corners, colour: LIGHT }] : []
      }),
    ),
  ],
}

export function pictureOfTable(camera: Frame, table: Table) {
  const things = (['marker', 'workpiece'] as const).flatMap((item) =>
    table[item] ? [{ frame: frameOf(table[item]), patches: PATCHES[item] }] : [],
  )
  return pictureOf(camera, things)
}

/** Where an item lies, if it is in view or at most `range` beside that. */
export function placeInView({ cameras, visionTable }: Box, item: Item, range = 0) {
  const pose = visionTable[item]
  if (!pose) return undefined
  const [camera, frame] = [cameras.frame, frameOf(pose)]
  const aside = seenBy(camera, frame).place.with(2, 0)
  const shift = times(aside, Math.min(1, Math.max(0, range) / (lengthOf(aside) || 1)))
  const nearer = { ...camera, place: pointIn(camera, shift) }
  return isInView(nearer, { frame, patches: PATCHES[item] }) ? frame : undefined
}

export const distance = (a: Pose, b: Pose) => lengthOf(minus(a.slice(0, 3), b))

/** To a micrometre, as cameras tell it. */
export const toldPose = (frame: Frame) => poseOf(frame).map((at) => Number(at.toFixed(6)) + 0)

const LOOK = 100 // ms

/** Looks again and again, each time for a moment. The first look that finds something counts. */
export async function lookFor<Found>(
  look: () => Found | undefined,
  looks: number,
  signal: AbortSignal,
) {
  for (let done = 1; ; done++) {
    await pause(LOOK, signal)
    const found = look()
    if (found || done >= looks) return found
  }
}
