import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Customization } from '@/shared/robot/machine'
import type { Gate } from '@/shared/versions/gates'
import type { MadeThing } from '@/shared/wire/named'
import type { Pose } from '@/shared/wire/robot'
import type { TextKey } from '@/texts/rows'
import type { Draft } from './draft'
import type { Field, Fields, Values } from './fields'
import type { Place } from './outline'
import type { Placement, Spot } from './placement'
import type { Known, Side, Wording } from './world'

/** All there is to know of one kind of program node, but its form and its script. The page and the box read it. */
export type Kind<F extends Fields = Fields> = KindRecord<F, Values<F>, keyof F & string>

// With values and names as parameters of their own, every kind is also a plain `Kind`.
interface KindRecord<F, V, Name> {
  /** Records name each other by the document's word. */
  type: Record<Side, string>
  /** For `<node-icon>`. */
  icon: string
  /** The word in `iconSkin`, where it isn't the type. */
  skin?: Partial<Record<Side, string>>
  /** The field that chooses among the kind's icons. */
  variant?: { field: Name; icons: Record<string, string> }
  tile?: Tile
  /** What the editor says of a kind without a form. */
  explanation?: TextKey
  /** The side that edits this kind. The other keeps a node as stored, title and verdict too. */
  only?: Side

  fields: F
  /** A new node without fields has an empty record, where others have the empty text. */
  hasEmptyRecord?: boolean
  /** Fields that are made from names: that of a document's key, and that of a tree's parameter. */
  moreFields?: {
    ofKey(key: string): [name: string, field: Field] | undefined
    ofName?(name: string): Field | undefined
  }

  place?: Placement
  /** What a new node holds, if not a placeholder or nothing. */
  firstChildren?(draft: Draft): ProgramNode[]
  /** The values that a new node takes from where it is put. */
  firstValues?(spot: Spot): Partial<V>

  /** Without it the node keeps the title and the verdict that it came with. `parent`: given for what is shown and saved. */
  title?(values: V, wording: Wording, parent?: ProgramNode): string
  /** The fields that must be filled in, with names that exist and waypoints that are taught. */
  needs?(values: V): Name[]
  /** What else is wrong with the node: fields, or "children". */
  missing?(values: V, known: Known, node: ProgramNode): (Name | 'children')[]
  /** A run can be made to start at a node of this kind. */
  isStartPoint?: boolean

  // What goes on in the same edit. `at` is where the node stood when the hook was called.

  /** The box has made a thing for one of its fields. */
  afterNaming?(draft: Draft, at: Place, made: MadeThing, field: Name): void
  afterChange?(draft: Draft, at: Place, changed: Partial<V>): void
  /** `feature`: the pose of `featureAt` at that time. */
  afterTeaching?(draft: Draft, at: Place, field: Name, feature?: Pose): void
  /** Called for every pasted node. */
  onPaste?(draft: Draft, at: Place): void
  /** Of every node that the operator has deleted, also with its parent; it is gone by then. */
  onDelete?(draft: Draft, at: Place): void
  /** What the operator is asked before another node is selected. `isUnsaved`: its form holds something unsaved. */
  beforeLeaving?(values: V, isUnsaved: boolean): TextKey | undefined
}

export interface Tile {
  tab: 'basic' | 'advanced' | 'templates' | 'vuroCaps'
  /** Sorts the tiles of one tab. */
  order: number
  label: TextKey
  /** What the box must be able to do; false: that side has no such tile. */
  gate?: Partial<Record<Side, Gate | false>>
  /** The switch of the customisation with which the tile comes. */
  plugIn?: keyof Customization
}

/** Lets a record's functions know the types of its fields. */
export const kind = <F extends Fields>(record: Kind<F>) => record
