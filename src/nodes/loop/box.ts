import { inBox } from '@box/kinds'
import loop from './kind'

export default inBox(loop, {
  script(v, lua) {
    const counter = v.variable && lua.variable(v.variable) // of the rounds that are done
    const condition = v.type === 'EXPRESSION' ? lua.expression(v.expression) : 'true'
    const head = v.type === 'COUNTER' ? `for _ = 1, ${v.loopCount} do` : `while ${condition} do`
    const count = () => counter && lua.line(`${counter} = ${counter} + 1`)
    const rounds = () => lua.loop(head, lua.children, count)

    if (counter) lua.line(`${counter} = 0`)
    if (v.type === 'EXPRESSION' && v.evaluateContinously) lua.watched(condition, rounds)
    else rounds()
  },
})
