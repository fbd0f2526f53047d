import { registerPairToFloat } from '@/shared/formats/bits'
import { toInt16, type Words } from '@/shared/formats/registers'
import type { SlotRow } from '@/shared/profinet/layout'
import type { RegisterType } from '@/shared/profinet/table'

/** Halves go upward. Without `decimals` there are up to six. */
export function formatFloat(value: number, decimals?: number) {
  if (!(Math.abs(value) < 1e21)) return String(value)
  const scale = 10 ** (decimals ?? 6)
  const text = (Math.round(value * scale) / scale).toFixed(decimals ?? 6)
  return decimals ? text : text.replace(/\.?0+$/, '')
}

/** What the word at a row's offset, and the word after it, show as. `type` is that of a general register. */
export function formatWords(row: SlotRow, [own, next = 0]: Words, type?: RegisterType) {
  const shownAs = type ?? row.dataType ?? row.originalType
  if (shownAs === 'Float') return formatFloat(registerPairToFloat(own, next), row.decimals)
  if (shownAs === 'Hex') return `0x${own.toString(16).toUpperCase().padStart(4, '0')}`
  return String(shownAs === 'Unsigned' || row.isUnsigned ? own : toInt16(own))
}
