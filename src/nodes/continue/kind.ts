import { kind } from '@/program/model/kind'

// Only older documents have a Continue: a Break does the same.
export default kind({
  type: { tree: 'ContinueNode', document: 'Continue' },
  icon: 'break',
  fields: {},
  title: (_, { t }) => t('node.Continue'),
})
