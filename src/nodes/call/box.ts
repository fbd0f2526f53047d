/*
 * Writes the call of a sub-program into the script and loads a program file as a new one. The
 * script and leadsTo both find the sub-program through `find`, so they agree on what is called.
 */
import { outcomeOf } from '@box/backend/outcome'
import { loadSteps, programFile } from '@box/backend/tree/sub-program-file'
import { Refusal } from '@box/doors/refusal'
import { inBox } from '@box/kinds'
import { Incomplete } from '@box/script/names'
import { quote } from '@box/script/quote'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { addCalled, fill, isLoaded } from '../sub-program/body'
import call from './kind'

/**
 * A disabled sub-program counts as missing, so a call of it makes the program incomplete.
 */
const find = (name: string, nodes: readonly ProgramNode[]) =>
  nodes.find(
    (node) => node.labelName === 'SubProgram' && !node.disabled && valuesOf(node).subProg === name,
  )

export default inBox(call, {
  leadsTo: (v, nodes) => find(v.subprog, nodes),
  script(v, lua) {
    if (!find(v.subprog, lua.nodes))
      throw new Incomplete('The sub-program is missing or suppressed')
    lua.line(`subPrograms[${quote(v.subprog)}]()`)
  },
  functions: (box) => ({
    'CallNode.loadProgramFile': (id, path, fileName) =>
      outcomeOf(box, () => {
        const { tree, named } = box
        const file = programFile(path, fileName)
        tree.nodeOf(id, call)
        // Checked before anything is loaded, restored or edited, so a second load of one file
        // changes nothing.
        if (isLoaded(tree.nodes, file)) {
          throw new Refusal(
            400,
            tree.world.t('This file is already loaded as a subprogram. Do not load again.'),
          )
        }
        const { name, steps } = loadSteps(box, file)
        named.restore('subProgram', name)
        // The sub-program is added, filled and called within one edit of the tree.
        tree.edit((draft) => fill(draft, addCalled(draft, id, name), file, steps))
      }),
  }),
})
