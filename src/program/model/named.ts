import {
  assignmentApi,
  installationFeaturesApi,
  palletApi,
  waypointApi,
  loopApi,
  subprogApi,
  threadApi,
  timerApi,
  visualLocalizationApi,
} from '@/shared/paths'

/**
 * What the box keeps by name for the nodes of a program, and the paths that do so. `stem` begins the names that the
 * box gives. One that was deleted can be restored by its name.
 */
export const NAMED = {
  waypoint: {
    stem: 'Waypoint',
    add: waypointApi.waypointAdd,
    all: waypointApi.waypointAll,
    rename: waypointApi.waypointRename,
    delete: waypointApi.waypointDeleteBatch,
    restore: waypointApi.waypointSetBatch,
  },
  timer: {
    stem: 'Timer',
    add: timerApi.timerAdd,
    all: timerApi.timerAll,
    rename: timerApi.timerRename,
    delete: timerApi.timerDeleteBatch,
    restore: timerApi.timerSetBatch,
  },
  loop: {
    stem: 'Loop',
    add: loopApi.loopAdd,
    delete: loopApi.loopDeleteBatch,
    restore: loopApi.loopSetBatch,
  },
  thread: {
    stem: 'Thread',
    add: threadApi.threadAdd,
    delete: threadApi.threadDeleteBatch,
    restore: threadApi.threadSetBatch,
  },
  subProgram: {
    stem: 'SubProg',
    add: subprogApi.subprogAdd,
    all: subprogApi.subprogAll,
    clone: subprogApi.subprogClone,
    rename: subprogApi.subprogRename,
    delete: subprogApi.subprogDeleteBatch,
    restore: subprogApi.subprogSetBatch,
  },
  variable: {
    stem: 'Variable',
    add: assignmentApi.assignmentAdd,
    all: assignmentApi.assignmentAll,
    rename: assignmentApi.assignmentRename,
    delete: assignmentApi.assignmentDeleteBatch,
    restore: assignmentApi.assignmentSetBatch,
  },
  pallet: {
    stem: 'Pallet',
    add: palletApi.palletAdd,
    delete: palletApi.palletDeleteBatch,
    restore: palletApi.palletSetBatch,
    clone: palletApi.palletClone,
  },
  /** The feature in which the moves of a pallet are taught. */
  referencePoint: {
    stem: 'PalletPoint',
    add: palletApi.palletAddReferencePoint,
    delete: palletApi.palletDeleteReferencePoint,
    restore: palletApi.palletUpdateReferencePoint,
  },
  /** The feature that a camera puts at a marker. It is part of the installation. */
  markerFeature: {
    stem: 'Marker',
    add: visualLocalizationApi.getFeature,
    delete: installationFeaturesApi.featureRemove,
  },
} as const

export type NamedSort = keyof typeof NAMED
export const NAMED_SORTS = Object.keys(NAMED) as NamedSort[]

/** What a node can refer to: a named thing of the program, or something of the installation. */
export type Sort =
  | NamedSort
  | 'signal'
  | 'input'
  | 'output'
  | 'tcp'
  | 'feature'
  | 'payload'
  | 'track'
  | 'gripper'
  | 'camera'
  | 'conveyor'
  | 'correction'

export interface Reference<S extends Sort = Sort> {
  sort: S
  name: string
}

/**
 * An expression reads counters and timers as variables, and a Move takes a reference point as a feature. A signal of a
 * bus can be an input today and an output tomorrow.
 */
const SPACES: Partial<Record<Sort, Sort>> = {
  input: 'signal',
  output: 'signal',
  loop: 'variable',
  timer: 'variable',
  referencePoint: 'feature',
  markerFeature: 'feature',
}

/** Things that are of use only while their node is in the program. */
export const LIVE_WITH_NODE: readonly NamedSort[] = ['loop', 'timer', 'referencePoint']

/** Things of one space share their names. */
export const spaceOf = (sort: Sort) => SPACES[sort] ?? sort

/** The variables that come with a pallet: the numbers of its place and of its layer. */
export const countersOf = (pallet: string) => [`${pallet}_cnt`, `${pallet}_layer`]

/** Equal for two references to one thing. */
export const keyOf = ({ sort, name }: Reference) => `${spaceOf(sort)} ${name}`

export interface Rename<S extends Sort = Sort> {
  sort: S
  from: string
  to: string
}
