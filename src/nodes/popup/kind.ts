/*
 * Describes the popup node, whose text comes either from a typed message or from a variable, as
 * `useVariable` decides for title and check alike.
 */
import { bool, choice, nameOf, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

const LEVELS = { MESSAGE: 'Message', WARNING: 'Warning', ERROR: 'Error' } as const

export default kind({
  type: { tree: 'PopupNode', document: 'Popup' },
  icon: 'popup',
  tile: { tab: 'basic', order: 11, label: 'Popup' },
  fields: {
    haltAtHere: bool(false),
    message: text(''),
    type: choice(['MESSAGE', 'WARNING', 'ERROR']),
    useVariable: bool(false),
    variable: nameOf('variable', { isDropped: true }),
  },
  title: (v, { t }) =>
    `${t('Popup')} ${t(LEVELS[v.type] ?? 'Message')}:${v.useVariable ? v.variable : v.message}`,
  // The source that isn't in use may stay empty without being reported.
  needs: (v) => [v.useVariable ? 'variable' : 'message'],
})
