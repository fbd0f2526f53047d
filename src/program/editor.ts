import { endActionWith } from '@/link/actions'
import type { FocusState } from '@/shared/wire/programs'
import { state } from '@/store'
import { backendSupportProgramTree } from '@/store/getters'
import { documentEditor } from './document/editor'
import type { Values } from './model/fields'
import type { Kind } from './model/kind'
import type { Nested, Place } from './model/outline'
import type { RunMarks } from './model/rows'
import type { Side } from './model/world'
import { programNumber } from './open-tree'
import { treeEditor } from './tree/editor'

/** A button of the edit bar. It has the name of its flag in the `FocusState`. */
export type Operation = Exclude<keyof FocusState, 'programNode'>

/** Where a node of either side stands. What it shows is asked by its id, and only while it is in view. */
export interface Row extends Omit<Place, 'node' | 'parent' | 'siblings'> {
  parent?: Row
  siblings: readonly Nested<unknown>[]
}

/** A node as the screen and the forms see it, whoever holds it. */
export interface NodeView {
  id: string
  /** Nothing for a kind that this version doesn't know. */
  kind?: Kind
  line: number
  /** Plain text. */
  title: string
  /** For `<node-icon>`. */
  icon: string
  isComplete: boolean
  isSuppressed: boolean
  suppressedComment: string
  isBreakpoint: boolean
  /** The node has children, which aren't shown. Those of a suppressed node never are. */
  isFolded: boolean
  parentId?: string
  childIds: string[]
  /** By the tree's names, with what has been written and is on its way. */
  values: Readonly<Values>
  /** The fields that keep it from being complete. */
  missing: string[]
  /** False for a field that the box's tree doesn't have, or that is for the other side. */
  hasField(name: string): boolean
}

/** Where the two editors differ for the screen. */
export interface EditorTraits {
  side: Side
  searchMindsCase: boolean
  /** What holds the running node is unfolded, and its title is marked too. */
  revealsRun: boolean
}

/**
 * Edits the open program. The box holds it as a tree, or the page as a document; screen and forms need not know
 * which. All that is read here is reactive. The functions pass the edit guard where they must, tell the operator what
 * went wrong themselves, and never reject.
 */
export interface ProgramEditor {
  readonly traits: EditorTraits
  /** At each visit of the screen, and when the connection changes during one. It loads the kinds too. */
  show(): Promise<void>
  readonly isLoading: boolean
  /** The program could not be loaded. `show` tries again. */
  readonly hasFailed: boolean
  /** Grows when another program, or the same one anew, takes the place of the shown one. */
  readonly opened: number

  /** The nodes that folds, suppression and search leave in sight. */
  readonly rows: readonly Row[]
  node(id: string): NodeView | undefined
  idAt(line: number): string | undefined

  readonly selected: string | undefined
  /** False: the operator stays with the node that was selected. */
  select(id: string): Promise<boolean>
  /** The form of the selected node holds something that leaving would lose: see `beforeLeaving`. */
  formIsUnsaved: boolean

  /** For the selected node. The screen allows nothing in the script view or while editing is locked. */
  readonly focus: FocusState
  act(operation: Operation): Promise<void>
  /** A tile was pressed. */
  add(kind: Kind): Promise<void>
  /** Changes some values of a node. After a refusal `node` has the stored ones again. */
  write(id: string, values: Values): Promise<void>
  /** Of a suppressed node. */
  comment(id: string, text: string): Promise<void>
  /** All that was written has arrived, and has been judged. Save and Play wait for it. */
  settled(): Promise<void>

  fold(id: string, isFolded: boolean): void
  foldAll(isFolded: boolean): void
  /** The empty text shows all. */
  search(text: string): void
  readonly searched: string

  toggleBreakpoint(id: string): Promise<void>
  /** The node whose breakpoint was set last. It has a mark of its own. */
  readonly latestBreakpoint: string | undefined

  /** What the controller reports now: a line for each thread. The screen watches it, and calls `markRun` at its own pace. */
  readonly reported: { running: number[]; explained: number[] }
  markRun(): void
  readonly marks: RunMarks
}

/** The editor for the program of the connected box. */
export const editor = (): ProgramEditor =>
  backendSupportProgramTree.value ? treeEditor : documentEditor

// Not with `opened`: that grows also when the same program has been loaded, for which a tap may wait.
endActionWith(() => state.data.refreshTree)
endActionWith(programNumber)
