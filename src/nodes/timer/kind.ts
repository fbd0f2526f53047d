/*
 * Declares the timer node, whose title joins the timer's name and its action.
 */
import { int32, named } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

/**
 * The stored `type` is an index here, so the order must match the list in box.ts: 0 starts, 1
 * stops, 2 resets.
 */
export const ACTIONS = ['Start', 'Stop', 'Reset'] as const

export default kind({
  type: { tree: 'TimerNode', document: 'Timer' },
  icon: 'timer',
  tile: { tab: 'basic', order: 13, label: 'Timer' },
  fields: {
    type: int32(0), // see ACTIONS
    timer: named('timer'),
  },
  title: (v, { t }) => `${v.timer}: ${t(ACTIONS[v.type] ?? 'Start')}`,
  needs: () => ['timer'],
})
