/*
 * Works out which edit buttons and palette tiles are enabled for the selected place. Each answer
 * comes from the same placement functions that the edits use, so a button and its edit agree on
 * where a node can go. Nothing is changed here: the result depends only on the place, the side,
 * the copied nodes and the undo flags.
 */
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { FocusState } from '@/shared/wire/programs'
import { allKinds, kindOf, placementOf } from './kinds'
import type { Place } from './outline'
import {
  isLocked,
  isOffered,
  movedSiblings,
  pasteSpot,
  spotFor,
  type NodeAction,
} from './placement'
import type { Side } from './world'

export const NOTHING_ALLOWED: FocusState = {
  disabled: false,
  delete: false,
  copy: false,
  cut: false,
  paste: false,
  up: false,
  down: false,
  undo: false,
  redo: false,
  programNode: [],
}

interface Situation {
  side: Side
  copied: readonly ProgramNode[]
  canUndo: boolean
  canRedo: boolean
}

/** A tree allows only what will be done. A document offers some things that it then refuses with a reason. */
export function focusState(at: Place, { side, copied, canUndo, canRedo }: Situation): FocusState {
  const { forbids = [] } = placementOf(at.node)
  // What the kind forbids holds on both sides. A lock counts only in a tree, and even there it
  // doesn't stop a paste.
  const may = (action: NodeAction) =>
    !forbids.includes(action) && (side === 'document' || action === 'paste' || !isLocked(at))

  const programNode = allKinds()
    .filter(({ tile }) => tile)
    .map((kind) => {
      const spot = spotFor(kind, at)
      const isAllowed = isOffered(kind, at) && (side === 'document' || !!spot)
      // Without a spot this is false, so a tile that a document offers all the same shows as
      // `afterAvailable`.
      const isChild = spot?.parent?.id === at.id
      return {
        id: kind.type.tree,
        afterAvailable: isAllowed && !isChild,
        childAvailable: isAllowed && isChild,
      }
    })

  // The first copied node decides for the whole chain; an empty buffer turns paste off.
  const [first] = copied
  return {
    disabled: may('disabled'),
    delete: may('delete'),
    copy: may('copy'),
    cut: may('cut'),
    paste: may('paste') && !!first && !!pasteSpot(first, kindOf(first), at),
    up: may('up') && !!movedSiblings(at, 'up'),
    down: may('down') && !!movedSiblings(at, 'down'),
    undo: canUndo,
    redo: canRedo,
    programNode,
  }
}

/** Is the tile of this type of the tree enabled? */
export const mayAdd = ({ programNode }: FocusState, type: string) =>
  programNode.some(
    ({ id, afterAvailable, childAvailable }) => id === type && (afterAvailable || childAvailable),
  )
