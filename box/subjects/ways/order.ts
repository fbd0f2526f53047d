import type { Joints, Pose } from '@/shared/wire/robot'

// A move as a script hands it to the box. In m, rad and s. What is `unknown` may be worked out by the script.

/** The name of a TCP, true for the active one, false for none. */
export type ToolChoice = string | boolean

/** Six numbers, or the pose of a feature. */
export type Six = { value: unknown } | { feature: string }

export type Target =
  /** Where the move before ends. */
  | { kind: 'previous' }
  | { kind: 'home' }
  /** A taught target follows its feature from `anchor`, where the feature was at that time. */
  | {
      kind: 'taught'
      pose: Pose
      position: Joints
      tcpOffset: Pose
      anchor?: Pose
      feature?: string
      usesJoints?: boolean
    }
  /** A pose of a variable is given in `within`. */
  | { kind: 'pose'; of: Six; within?: string }
  | { kind: 'joints'; of: Six }
  /** From where the move before ends, by as much as these two are apart. */
  | { kind: 'difference'; from: Pose; to: Pose }
  /** Along and about the axes of a feature, or else of the flange. Typed: in mm and degrees. */
  | { kind: 'offset'; from: Target; by: Six; isTyped?: boolean; axes?: string }

export type Path =
  | { kind: 'joint' | 'line'; to: Target }
  /** A piece of a curve that goes on to `next`. */
  | { kind: 'curve'; to: Target; next?: Target }
  | { kind: 'circle'; via: Target; to: Target; orientation: number; turns?: number }
  | { kind: 'direction'; vector: unknown; feature: string; distance: number }
  /** In the direction from one to the other, and as far unless a distance is given. */
  | { kind: 'between'; from: Target; to: Target; distance?: number }

/** A condition that the box watches itself. `number` tells the script which it was. */
export type Ending = { number: number } & (
  | { kind: 'contact'; deceleration: number; back?: number }
  | { kind: 'distance'; distance: unknown; blend: number }
)

export interface Pace {
  speed: number
  acceleration: number
  /** `speed` and `acceleration` are those of the joints, not of the tool. */
  inJoints: boolean
  /** Above 0 it holds in their place. */
  time?: number
}

export interface Order extends Pace {
  path: Path
  tool: ToolChoice
  /** The radius within which the next move sets in. */
  blend?: number
  /** The next node is a move. */
  isFollowed?: boolean
  endings?: Ending[]
  /** The script watches conditions of its own. */
  isWatched?: boolean
  axes?: { group: string; positions: number[] }
}
