/*
 * Defines the default branch of a Switch, which has no fields and holds steps.
 */
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'DefaultNode', document: 'DefaultCase' },
  icon: 'default',
  skin: { tree: 'DefaultCaseNode', document: 'Case' },
  fields: {},
  place: { holds: 'steps', takesSteps: true, within: ['Switch'] },
  title: (_, { t }) => t('Default'),
})
