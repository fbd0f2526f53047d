/*
 * Writes an Event as a thread of its own that loops for good: wait for the condition, run the
 * children, wait until it no longer holds.
 */
import { inBox } from '@box/kinds'
import { asFunction } from '@box/script/lines'
import { tokensOf } from '@/shared/program/expression'
import event from './kind'

export default inBox(event, {
  stage: 'threads',
  isLabelInside: true,
  script(v, lua) {
    const condition = lua.expression(tokensOf(v.expressionValue))
    // The condition must have been false before it starts the event again.
    const round = () => {
      lua.label()
      // The condition is kept as a function because both waits must evaluate it afresh.
      lua.line(`local _holds = ${asFunction(condition)}`)
      lua.line('waitUntil(_holds)')
      lua.children()
      lua.line('waitUntil(function() return not _holds() end)')
    }
    lua.routine('startThread(function()', () => lua.repeat(true, round), 'end)')
  },
})
