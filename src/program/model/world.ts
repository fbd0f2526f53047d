import type { Units } from '@/shared/formats/units'
import type { ExpressionToken } from '@/shared/program/expression'
import type { RobotConfiguration } from '@/shared/robot/robot-default'
import type { Gate } from '@/shared/versions/gates'
import type { CameraConfig } from '@/shared/wire/cameras'
import type { GripperModelInfo } from '@/shared/wire/grippers'
import type { Pose } from '@/shared/wire/robot'
import type { TextKey, Values } from '@/texts/rows'
import type { Reference, Sort } from './named'

/** Who holds the program: the box as a tree, or the page as a document. */
export type Side = 'tree' | 'document'

/** The language and the units of titles. */
export interface Wording {
  t<Key extends TextKey>(key: Key, ...values: Values<Key>): string
  /** A name that may have a translation: "Base". */
  nameText(name: string): string
  units: Units
  /** Whether an analog signal is in V and not in mA; not set while its record isn't known. */
  isVoltage?: (signal: string) => boolean | undefined
  /** The host is the steering edition, which has titles of its own. */
  isSteering?: boolean
}

export type Speed = 'jointSpeed' | 'jointAcceleration' | 'toolSpeed' | 'toolAcceleration'

/** What a node's completeness depends on outside the program. No answer: it isn't known yet. */
export interface Known {
  /** The installation or the box has it, ready for use. What the program's own nodes bring isn't asked for. */
  has(sort: Sort, name: string): boolean | undefined
  /** A node has brought it: the counter of a Loop, a timer or a pallet's point. Without that node it is of no use. */
  isBrought?(thing: Reference): boolean
  isTaught(waypoint: string): boolean | undefined
  isValid(expression: ExpressionToken[]): boolean | undefined
  /** The most that the arm allows, in SI units. */
  limitOf?: (speed: Speed) => number | undefined
  /** Not set: the box can do everything. */
  can?: (gate: Gate) => boolean
  /** The host is the steering edition. The box can't tell. */
  isSteering?: boolean
  gripperModel?: (gripper: string) => GripperModelInfo | undefined
}

/** All that the rules of editing need to know of where they work. */
export interface World extends Wording {
  side: Side
  known: Known
  /** Where a feature is now. Nothing: it is lost, or isn't taught. */
  featurePose(name: string): Pose | undefined
  robot: RobotConfiguration
  /** Not set: the box can do everything. */
  can?: (gate: Gate) => boolean
  /** A camera with its pose reference type. Only the box can tell that without asking. */
  cameraOf?: (id: string) => CameraConfig | undefined
  /** The installation's default payload. */
  payload?: { name: string; mass: number; cog: number[] }
}
