/*
 * Serves the open program to the pages as a tree: whole after it is opened or created, and as a
 * list of changes after an edit. Edits, undo and redo go through `versioned`, which accepts them
 * only from a page that knows the current version of the tree. Loading and creating go through
 * `whole`, whose reply replaces all that a page has, so these need no version. The hooks keep the
 * tree in step with the installation, the signals and the settings.
 */
import { insert } from '@/program/model/edits'
import { isComplete } from '@/program/model/judge'
import { kindNamed } from '@/program/model/kinds'
import { outlineOf } from '@/program/model/outline'
import { renamed } from '@/program/model/references'
import { isSameId, type Identifier } from '@/shared/wire/identifier'
import { OUT_OF_STEP, type NodeOperationReply } from '@/shared/wire/program-tree'
import type { ProgramTreeData } from '@/shared/wire/programs'
import { join, nameOf } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { nodeFunctionsOf } from './node-functions'
import { operate } from './node-operation'

declare module '../../subject' {
  interface Switches {
    /** As another device would: a Comment is added to the main program. Without the push no page hears of it. */
    changeTreeElsewhere(isPushed: boolean, content?: string): void
    /** What an edit does to a running program. A page reads it when it connects. */
    setEditRule(rule: Settings['editRunningProgram']): void
  }
}

/** The open program as a tree of the box. */
function routes(box: Box): Routes {
  const { openProgram, tree } = box
  const place = (name: string, path = '/') => join(path, nameOf('PROGRAM', name))

  // The change runs first and the reply is read from the tree afterwards, so it shows the program
  // as it is now. If the change throws, no reply is put together.
  function whole(change?: () => void): ProgramTreeData {
    change?.()
    const children = tree.show()
    // The tree and the reply name the lists of folded and unfolded nodes differently, hence the
    // new names.
    const { status, foldNodes: foldNode, unfoldNodes: unfoldNode } = tree.folds
    return {
      ...openProgram.fileInfo(),
      ...openProgram.baseInfo,
      mainNodeId: tree.mainId,
      focusId: tree.focusId,
      foldNodes: { status, foldNode, unfoldNode },
      children,
    }
  }

  function versioned(baseVersion: Identifier, work: () => boolean): NodeOperationReply {
    // Checked before the work begins. An edit that was made against an older tree could hit a node
    // that has since been moved or removed.
    if (!isSameId(baseVersion, tree.version)) {
      throw new Refusal(OUT_OF_STEP, 'The program data is out of step', '程序数据不同步')
    }
    // `changeOf` returns what has changed and not what the work returned, so the result is carried
    // out through this variable.
    let success = false
    const { operations, ...change } = tree.changeOf(() => (success = work()))
    // Work that was not allowed is no error here: the reply then has `success` false, along with
    // whatever `changeOf` noted.
    return { ...change, success, frontendOperation: operations }
  }

  return {
    'GET /api/program-v2/get-program-base-info': () => openProgram.baseInfo,
    'GET /api/program-v2/all-program': () => whole(),
    'POST /api/program-v2/new-program': () => whole(() => openProgram.create()),
    'POST /api/program-v2/load': ({ name, path }) =>
      whole(() => openProgram.load(place(name, path))),
    'POST /api/program-v2/io-switch-program': ({ fileRelativePath }) =>
      whole(() => openProgram.load(place(fileRelativePath))),
    'POST /api/program-v2/save'({ name, path }) {
      // The reply is read after saving, so it tells of the program under the place that it was
      // saved to.
      openProgram.save(place(name, path))
      return openProgram.baseInfo
    },
    'GET /api/program-v2/completion-status': () => isComplete(tree.nodes),
    'GET /api/program-v2/query-node-by-line-number': ({ lineNumber }) =>
      outlineOf(tree.show()).places[Number(lineNumber) - 1]?.node ?? null,

    'POST /api/program-v2/node-operation': (request) =>
      versioned(request.baseVersion, () => operate(tree, request)),
    'POST /api/program-v2/undo': ({ baseVersion }) => versioned(baseVersion, () => tree.go('undo')),
    'POST /api/program-v2/redo': ({ baseVersion }) => versioned(baseVersion, () => tree.go('redo')),
    'POST /api/program-v2/set-focus'({ id }) {
      // The reply is what may be done at the newly focused node, so a page needs no second request
      // for it.
      tree.focus(id)
      return tree.allowedAt(id)
    },
    'POST /api/program-v2/set-fold-nodes'({ status, foldNodes, unfoldNodes }) {
      // The folds are replaced as a whole, so a page has to send both lists each time.
      tree.folds = { status, foldNodes, unfoldNodes }
      return true
    },
    'POST /api/program-v2/call-node-func': nodeFunctionsOf(box),
  }
}

export default subject({
  routes,
  since: { programTree: ['/api/program-v2/'] },

  on: ({ tree }) => ({
    // What the nodes use may have changed or gone with the installation, so they are looked over
    // again.
    installationChanged: () => tree.review(),
    signalRenamed: (from, to) =>
      tree.rewrite((nodes) => renamed(nodes, { sort: 'signal', from, to })),
    settingsChanged({ lang, unit, angleUnit }) {
      // The titles contain words and quantities, so only a new language or unit calls for new
      // ones.
      if (lang || unit || angleUnit) tree.retitle()
    },
  }),

  switches: ({ tree, settings }) => ({
    setEditRule: (editRunningProgram) => settings.set({ editRunningProgram }),
    changeTreeElsewhere(isPushed, content = 'From elsewhere') {
      const change = () =>
        tree.edit((draft) => {
          // `insert` works at the selected node, so the main program is selected for a moment.
          // Afterwards the new Comment is the selected one and gets its content. Then the former
          // selection comes back, if its node still exists, so that the edit does not shift the
          // focus of whoever is at work.
          const { selected } = draft
          draft.selected = tree.mainId
          insert(draft, kindNamed('Comment')!)
          draft.set(draft.selected, { content })
          if (draft.find(selected)) draft.selected = selected
        })
      if (isPushed) change()
      else tree.changeOf(change)
    },
  }),
})
