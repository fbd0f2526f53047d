/*
 * Handles sub-program nodes in the box: writes each as a Lua function stored in subPrograms under
 * its quoted name, and answers the node functions that the tree's actions call. Loading and
 * clearing change the tree through one edit each; saving writes the children to a program file.
 */
import { checkedName, nameTaken } from '@box/backend/files'
import { outcomeOf } from '@box/backend/outcome'
import { programOfSteps } from '@box/backend/sub-programs'
import { renaming } from '@box/backend/tree/renaming'
import { loadSteps, programFile } from '@box/backend/tree/sub-program-file'
import { inBox } from '@box/kinds'
import { quote } from '@box/script/quote'
import { childrenOf } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import { empty, fill } from './body'
import subProgram from './kind'

export default inBox(subProgram, {
  isLabelInside: true,
  script(v, lua) {
    lua.routine(`subPrograms[${quote(v.subProg)}] = function()`, () => {
      lua.label()
      lua.children()
    })
  },
  functions(box) {
    const { tree, openProgram } = box
    const nodeOf = (id: string) => tree.nodeOf(id, subProgram)
    return {
      'SubProgNode.renameSubProgram': renaming(tree, 'subProgram'),
      'SubProgNode.loadProgramFile': (id, path, fileName) =>
        outcomeOf(box, () => {
          const file = programFile(path, fileName)
          const from = valuesOf(nodeOf(id), subProgram).subProg
          // Read before the edit starts, so a file that fails to load never reaches the draft.
          const { name, steps, taught } = loadSteps(box, file, nodeOf(id))
          tree.edit((draft) => {
            fill(draft, id, file, steps)
            draft.delta.taught.push(...taught)
            // The file can bring its own name, and the rename belongs to the same edit as the new
            // steps.
            if (name !== from) draft.rename({ sort: 'subProgram', from, to: name })
          })
        }),
      'SubProgNode.saveSubprogram': (id, path, name) =>
        outcomeOf(box, () => {
          const file = programFile(path, checkedName(name))
          // Saving onto the open program's file would replace the whole program with one part of
          // it, so that name counts as taken.
          if (file === openProgram.file) throw nameTaken()
          openProgram.save(file, programOfSteps(box, childrenOf(nodeOf(id))), false)
        }),
      'SubProgNode.clearSubprogram'(id) {
        tree.edit((draft) => empty(draft, nodeOf(id).id))
        return true
      },
    }
  },
})
