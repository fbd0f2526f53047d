/*
 * Defines the placeholder node, which has no fields and cannot be cut or deleted.
 */
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'EmptyNode', document: 'Empty' },
  icon: 'empty',
  explanation: 'Select a node from the Node List',
  fields: {},
  place: { role: 'placeholder', forbids: ['cut', 'delete'] },
  title: (_, { t }) => t('Empty'),
})
