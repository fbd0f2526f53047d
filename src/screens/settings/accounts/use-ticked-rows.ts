import { computed, shallowRef } from 'vue'

/** Which rows of a table are ticked, in the order of ticking. */
export function useTickedRows<Row extends { id: number }>(rows: () => readonly Row[]) {
  const ids = shallowRef<number[]>([])
  const ticked = computed(() =>
    ids.value.flatMap((id) => rows().find((row) => row.id === id) ?? []),
  )
  const isTicked = (row: Row) => ids.value.includes(row.id)

  return {
    ticked,
    isTicked,
    toggle(row: Row) {
      ids.value = isTicked(row) ? ids.value.filter((id) => id !== row.id) : [...ids.value, row.id]
    },
    clear: () => void (ids.value = []),
  }
}
