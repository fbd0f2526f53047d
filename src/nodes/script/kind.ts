/*
 * Describes the script node, whose code is either an expression or a file; `use_file` decides
 * which one is titled and required.
 */
import { bool, text, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { textOf } from '@/shared/program/expression'

export default kind({
  type: { tree: 'ScriptNode', document: 'Script' },
  icon: 'script',
  tile: { tab: 'templates', order: 1, label: 'Script' },
  fields: {
    expression: tokens({ inDocument: [[], ''] }),
    use_file: bool(false, { oldKey: 'Bool_useFile' }),
    file_path: text('', { oldKey: 'String_filePath' }),
  },
  // A file is shown without its folders, `a/b.lua` as `b.lua`, and an empty source falls back to
  // the node's label.
  title: (v, { t }) =>
    (v.use_file ? v.file_path.replace(/^.*[/\\]/, '') : textOf(v.expression)) || t('Script'),
  needs: (v) => [v.use_file ? 'file_path' : 'expression'],
  beforeLeaving: (_, isUnsaved) =>
    isUnsaved
      ? 'Some content has not been saved. Exiting will lose data. Are you sure you want to leave?'
      : undefined,
})
