/*
 * Makes the node kinds for the sequences that stand before the main program and keeps them in step
 * with that program's flags. followFlags adds or removes the nodes as the flags say; deleting a
 * node clears its flag in turn. Both directions build the flag's name with flagOf.
 */
import type { Draft } from '@/program/model/draft'
import { kind } from '@/program/model/kind'
import { mainOf } from '@/program/model/start-point'
import type { TextKey } from '@/texts/rows'

/** The sequences in their order before the main program. Each follows a flag of that. */
const SEQUENCES = ['BeforeStart', 'AfterPause', 'BeforeResume', 'AfterStop'] as const
type Sequence = (typeof SEQUENCES)[number]

const flagOf = (type: Sequence) => `add${type}Sequence` as const

export const sequence = (type: Sequence, icon: string, explanation: TextKey) =>
  kind({
    type: { tree: `${type}Node`, document: type },
    icon,
    explanation,
    fields: {},
    place: {
      isTop: true,
      holds: 'steps',
      takesSteps: true,
      keepsNames: true,
      forbids: ['up', 'down', 'cut', 'copy'],
    },
    title: (_, { t }) => t(type),
    onDelete: (draft) => {
      draft.selected = mainOf(draft.nodes)!.id
      draft.store(draft.selected, { [flagOf(type)]: false })
    },
  })

/** A document shows the new sequence; in a tree the main program keeps the focus. */
export function followFlags(
  draft: Draft,
  flags: Partial<Record<ReturnType<typeof flagOf>, boolean>>,
) {
  for (const [place, type] of SEQUENCES.entries()) {
    const isWanted = flags[flagOf(type)]
    const present = draft.nodes.find(({ labelName }) => labelName === type)
    // Only an explicit false removes; a flag absent from a partial update leaves its sequence
    // alone.
    if (isWanted === false && present) draft.remove(present.id)
    if (!isWanted || present) continue

    // The index counts the earlier nodes present: for BeforeResume, with InitVariables and
    // AfterPause there but no BeforeStart, it is 2.
    const earlier: string[] = ['InitVariables', ...SEQUENCES.slice(0, place)]
    const index = draft.nodes.filter(({ labelName }) => earlier.includes(labelName)).length
    const node = draft.make(type)
    draft.put({ index }, node)
    if (draft.world.side === 'document') draft.selected = node.id
  }
}
