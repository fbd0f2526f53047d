/*
 * Writes the one line a Wait stands for: a sleep for TIME, or a `waitUntil` with the time-out for
 * a condition. NO_TYPE and NO_WAIT match none of the tests, so they write nothing.
 */
import { inBox } from '@box/kinds'
import { asFunction } from '@box/script/lines'
import { callOf, type Code } from '@box/script/quote'
import { signOf } from '../common/conditions'
import wait from './kind'

export default inBox(wait, {
  script(v, lua) {
    const until = (condition: string | Code) =>
      lua.line(`waitUntil(${asFunction(condition)}, ${v.timeout})`)
    const input = (name: string) => callOf('getSignal', name)

    if (v.type === 'TIME') lua.call('sleep', v.waitTime)
    if (v.type === 'DIGITAL_INPUT') until(`${input(v.digitalInput)} == ${v.di_value}`)
    if (v.type === 'ANALOG_INPUT_VOLTAGE')
      until(`${input(v.analogInput)} ${signOf(v.compareOperator)} ${v.floatValue}`)
    if (v.type === 'EXPRESSION_INPUT') until(lua.expression(v.expression))
  },
})
