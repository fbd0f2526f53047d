import { editor } from '@/program/editor'
import type { Side } from '@/program/model/world'

/** For a kind's `actions.ts`: one interface, written for a tree and for a document. Gives the one that holds now. */
export const bySide =
  <Actions>(sides: Record<Side, Actions>) =>
  () =>
    sides[editor().traits.side]
