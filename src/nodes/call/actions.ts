/*
 * Lets a Call node take a program file as a new sub-program, in a tree or in a document. The tree
 * side hands the picked file to loadInTree. The document side makes a named sub-program first,
 * renames it after the file, and only then fills in the steps and points the node at them.
 */
import { openSubProgram, pickFile } from '@/files/pick'
import { nodes } from '@/program/document/held'
import { makeThing } from '@/program/document/named-things'
import { renameInBox } from '@/program/document/things'
import { isAtRest } from '@/program/may-edit'
import { sendInTurn } from '@/program/turns'
import { t } from '@/texts'
import { bySide } from '../common/by-side'
import { loadInTree } from '../sub-program/actions'
import { addCalled, fill, isLoaded } from '../sub-program/body'
import { takeBack, takeFile } from '../sub-program/in-document'

interface Actions {
  /** A program file of the box becomes a new sub-program, which the node calls. */
  openFromFile(id: string): Promise<void>
}

const sort = 'subProgram'

export const actions = bySide<Actions>({
  tree: {
    async openFromFile(id) {
      const file = await pickFile('program')
      if (file) await loadInTree('CallNode', id, file)
    },
  },
  document: {
    async openFromFile(id) {
      const file = await openSubProgram(async (read) => (isAtRest() ? undefined : read()))
      if (!file) return
      const { fileName, filePath } = file
      const objection = isLoaded(nodes(), filePath)
        ? t('This file is already loaded as a subprogram. Do not load again.')
        : undefined
      await takeFile(
        file,
        async (draft, steps, life) => {
          const made = await sendInTurn(() =>
            makeThing({ id, field: 'subprog', sort }, draft, life),
          )
          // A failed rename takes back the sub-program just made, so none is left that nothing
          // calls; the error is then thrown on.
          const name = await renameInBox({ sort, from: made.name, to: fileName }, life).catch(
            (error: unknown) => {
              takeBack([{ sort, name: made.name }], life)
              throw error
            },
          )
          // From here on the name is the one that the rename gave, since made.name no longer
          // holds.
          fill(draft, addCalled(draft, id, name), filePath, steps)
          draft.store(id, { addNodeName: name, hasload: true, filePath })
        },
        objection,
      )
    },
  },
})
