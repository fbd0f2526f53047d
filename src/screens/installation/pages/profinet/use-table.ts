/*
 * Keeps the PROFINET address table of the current installation and writes its edits back. An edit
 * reads the table again, merges its one changed part into that, posts the whole and then reloads
 * what the screen shows, all as one `page.change`. A rename does more: it compares the signal
 * names from before and after the write, and passes each difference on to the program.
 */
import { computed } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { currentInstallation } from '@/link/installation/current'
import { signals } from '@/link/installation/lists'
import { profinetApi as api } from '@/shared/paths'
import type { SlotNumber, SlotRow } from '@/shared/profinet/layout'
import {
  readTable,
  writeTable,
  type RegisterType,
  type TableSettings,
} from '@/shared/profinet/table'
import { backendSupportProgramTree } from '@/store/getters'
import { tellProgram } from '../../frame/tell-program'
import type { Page } from '../../frame/use-page'
import { defaultName } from './lines'

async function read(signal?: AbortSignal) {
  // `Table` is looked for at the top of the reply first and then under `data`. The first entry of
  // that list is what gets read.
  const reply = await $service(api.getPnTable, 'get', undefined, { signal })
  return readTable((reply?.Table ?? reply?.data?.Table)?.[0])
}

async function listSignals() {
  const { input, output } = await signals.read()
  return [...input, ...output]
}

/** Only the box knows which signal a row is, so a document learns the new name from the list of signals. */
async function withDocumentTold(rename: () => Promise<boolean>) {
  // With a program tree in the backend the rename is all that happens here, and the signals aren't
  // listed.
  if (backendSupportProgramTree.value) return void (await rename())
  // The old names have to be read before the rename, as there would be nothing to compare the new
  // ones with.
  const before = await listSignals()
  // A rename that didn't go through ends here, and the program hears nothing.
  if (!(await rename())) return
  for (const { name: to, defaultName: pin } of await listSignals()) {
    const from = before.find((signal) => signal.defaultName === pin)?.name
    // The default name pairs a signal's old and new entries, so one without it, or one that wasn't
    // listed before, is passed over.
    if (pin && from && from !== to) await tellProgram('signal', { from, to })
  }
  await tellProgram('signal')
}

/** The start addresses, names and types as the box has them, and their changes. */
export function useTable(page: Pick<Page<unknown>, 'change'>) {
  const table = useLoaded(
    async (signal) => (currentInstallation.value ? read(signal) : undefined),
    () => currentInstallation.value,
  )

  /** The whole table is written, so each edit begins with what is stored now. */
  const edit = (change: (stored: TableSettings) => Partial<TableSettings>) =>
    page.change(async () => {
      try {
        const stored = await read()
        await $service(api.setPnTable, 'post', writeTable({ ...stored, ...change(stored) }))
      } finally {
        // This runs after a failed write too, so the screen returns to what the box has.
        await table.reload()
      }
    })

  // A name equal to the default is put in as undefined, so the row counts as not renamed.
  const rename = (row: SlotRow, name: string) =>
    edit(({ names }) => ({
      names: { ...names, [row.id]: name === defaultName(row) ? undefined : name },
    }))

  return {
    settings: computed(() => (table.failed ? undefined : table.value)),
    read: table,
    readIfFailed: () => table.failed && table.reload(),
    rename: (row: SlotRow, name: string) => withDocumentTold(() => rename(row, name)),
    setType: (row: SlotRow, type: RegisterType) =>
      edit(({ types }) => ({ types: { ...types, [row.id]: type } })),
    // Starts are kept by slot, while names and types are kept by row.
    setStart: (slot: SlotNumber, start: number) =>
      edit(({ starts }) => ({ starts: { ...starts, [slot]: start } })),
  }
}
export type AddressTable = ReturnType<typeof useTable>
