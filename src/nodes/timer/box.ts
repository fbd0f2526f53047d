/*
 * Turns the node's action number into a script call on its timer, and lets the tree rename that
 * timer.
 */
import { renaming } from '@box/backend/tree/renaming'
import { inBox } from '@box/kinds'
import timer from './kind'

const ACTIONS = ['startTimer', 'stopTimer', 'resetTimer']

export default inBox(timer, {
  // Type 1 calls `stopTimer`; a number outside 0 to 2 falls back to `startTimer`.
  script: (v, lua) => lua.call(ACTIONS[v.type] ?? ACTIONS[0], v.timer),
  functions: ({ tree }) => ({ 'TimerNode.renameTimer': renaming(tree, 'timer') }),
})
