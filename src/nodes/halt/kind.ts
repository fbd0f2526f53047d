import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'HaltNode', document: 'Halt' },
  icon: 'halt',
  tile: { tab: 'basic', order: 7, label: 'Halt' },
  explanation: 'Program execution stops at this point.',
  fields: {},
  title: (_, { t }) => t('Halt'),
})
