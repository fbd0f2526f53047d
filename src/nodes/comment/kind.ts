/*
 * Declares a comment node, whose title is its text in quotes, or the plain word when empty.
 */
import { text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'CommentNode', document: 'Comment' },
  icon: 'comment',
  tile: { tab: 'basic', order: 15, label: 'Comment' },
  fields: { content: text('') },
  title: ({ content }, { t }) => (content ? `'${content}'` : t('Comment')),
})
