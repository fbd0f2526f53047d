import type { Tile } from '@/program/model/kind'
import type { Gate } from '@/shared/versions/gates'
import type { TextKey } from '@/texts/rows'

/** What the records of the base's kinds have alike. Only a document holds their nodes. */
export function ofBase(type: string, order: number, label: TextKey, gate: Gate = 'plugInPages') {
  const tile: Tile = {
    tab: 'vuroCaps',
    order,
    label,
    gate: { tree: false, document: gate },
    plugIn: 'enableAgv',
  }
  return { type: { tree: type, document: type }, only: 'document', tile } as const
}
