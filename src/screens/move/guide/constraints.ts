import type { GuideOrder } from '@/link/motion/hand-guide'
import type { Pose } from '@/shared/wire/robot'

// While the arm is guided by hand it can be held back: each direction of the base or of the tool is free (1) or
// locked (0), in the order X, Y, Z, RX, RY, RZ.

export type GuideFrame = 'Base' | 'Tool'

export const ALL_FREE = [1, 1, 1, 1, 1, 1]

export const constraints = {
  free: ALL_FREE,
  translation: [1, 1, 1, 0, 0, 0],
  plane: [1, 1, 0, 0, 0, 0],
  rotation: [0, 0, 0, 1, 1, 1],
} as const
export type Constraint = keyof typeof constraints

export interface Guiding {
  /** The kind of sensor that feels the hand, "none", or nothing before one was looked for. */
  sensor: string
  axes: readonly number[]
  frame: GuideFrame
}

export const constraintOf = (axes: readonly number[]) =>
  (Object.keys(constraints) as Constraint[]).find(
    (name) => String(constraints[name]) === String(axes),
  )

/** Without a sensor nothing can be held back. */
export const canFeel = ({ sensor }: Guiding) => !['', 'none'].includes(sensor)

const BASE: Pose = [0, 0, 0, 0, 0, 0]
const TOOL: Pose | [] = []
const isLocked = (axes: readonly number[]) => axes.includes(0)

/** What the controller is told: an empty list of axes frees all, an empty frame is the tool's. */
export function guideOrder(guiding: Guiding): GuideOrder {
  const { axes, frame } = guiding
  if (!canFeel(guiding)) return [[], BASE]
  return [[...axes], frame === 'Tool' && isLocked(axes) ? TOOL : BASE]
}

/** What the controller holds. While all is free it knows of no frame: the one that was chosen stays. */
export function guidingFrom(axes: number[], pose: Pose | [], chosen: GuideFrame) {
  if (axes.length !== 6 || !isLocked(axes)) return { axes: ALL_FREE, frame: chosen }
  return { axes, frame: pose.length ? ('Base' as const) : ('Tool' as const) }
}
