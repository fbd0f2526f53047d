/*
 * Remembers ticks as ids and looks the rows up in the loaded data, so a tick survives a reload
 * that brings new row objects, and an id whose row is gone drops out of `ticked`.
 */
import { computed, shallowRef } from 'vue'
import type { Loaded } from '@/kit/loaded'
import type { Identifier } from '@/shared/wire/identifier'

/** Which rows of a table are ticked, in the order of ticking, and the way to remove them. */
export function useTickedRows<Row extends { id: Identifier }>(
  rows: Loaded<Row[]>,
  removeRows: (ids: Identifier[]) => Promise<unknown>,
) {
  const ids = shallowRef<Identifier[]>([])
  const ticked = computed(() =>
    ids.value.flatMap((id) => rows.value?.find((row) => row.id === id) ?? []),
  )
  const isTicked = (row: Row) => ids.value.includes(row.id)
  const isRemoving = shallowRef(false)

  return {
    ticked,
    isTicked,
    toggle(row: Row) {
      // Sets a new array each time, as a `shallowRef` does not notice changes within the old one.
      ids.value = isTicked(row) ? ids.value.filter((id) => id !== row.id) : [...ids.value, row.id]
    },
    isRemoving,
    async remove() {
      isRemoving.value = true
      // If the removal fails, `isRemoving` still ends, but the rejection skips the lines below:
      // the ticks stay and nothing is reloaded.
      await removeRows(ticked.value.map(({ id }) => id)).finally(() => (isRemoving.value = false))
      ids.value = []
      await rows.reload()
    },
  }
}
