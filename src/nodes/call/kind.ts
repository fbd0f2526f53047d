/*
 * Declares the node that calls a sub-program by name. What a document stores beyond the name
 * (addNodeName, hasload, filePath) is set when a file is opened there.
 */
import { bool, nameOf, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'CallNode', document: 'Call' },
  icon: 'subProgram',
  tile: { tab: 'advanced', order: 3, label: 'Call' },
  fields: {
    subprog: nameOf('subProgram', {
      isLate: true,
      inDocument: ['', 'None'],
      inTree: ['', 'None'],
      alsoNone: 'Open from file',
    }),
    addNodeName: text('', { key: 'SubProgram_addNodeName', only: 'document', isLate: true }),
    hasload: bool(false, { only: 'document', isLate: true }),
    filePath: text('', { only: 'document', isLate: true }),
  },
  title: ({ subprog }, { t }) => (subprog ? `${t('Call')} ${subprog}` : t('None')),
  // Without a chosen sub-program the node is not complete.
  needs: () => ['subprog'],
})
