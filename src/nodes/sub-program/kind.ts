/*
 * Declares the subprogram node for both forms a program is held in, tree and document. It keeps a
 * file path, two flags that start off, and a name in `subProg` that also serves as the title.
 */
import { bool, named, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { SECTION } from '../common/places'

export default kind({
  type: { tree: 'SubProgNode', document: 'SubProgram' },
  icon: 'subProgram',
  tile: { tab: 'advanced', order: 2, label: 'SubProg' },
  fields: {
    filePath: text('', { inDocument: ['', '<No file selected>'] }),
    hasload: bool(false),
    keepUpdate: bool(false),
    subProg: named('subProgram', { isNewOnPaste: true }),
    madeFor: text('', { key: 'SubProgram_Type', only: 'document', isDropped: true }), // "Call", or nothing
  },
  place: SECTION,
  title: (v) => v.subProg,
})
