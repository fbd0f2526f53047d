/*
 * Writes a Set node as script lines and runs its steps for a test. script emits the output or
 * variable action first, then the TCP, then the collision level, each independent of the others.
 */
import { outcomeOf } from '@box/backend/outcome'
import { stepsOfSet } from '@box/backend/set-test'
import { inBox } from '@box/kinds'
import { valuesOf } from '@/program/model/values'
import set from './kind'

export default inBox(set, {
  script(v, lua) {
    const output = (value: unknown) => lua.call('setOutput', v.io, value)
    const actions: Partial<Record<typeof v.type, () => void>> = {
      DIGITAL_OUTPUT: () => output(v.boolValue),
      ANALOG_OUTPUT_CURRENT: () => output(v.aoValue),
      ANALOG_OUTPUT_VOLTAGE: () => output(v.aoValue),
      EXPRESSION_OUTPUT: () => output(lua.expression(v.expression)),
      SINGLE_DIGITAL_PULSE: () => lua.call('pulseOutput', v.io, v.pulseLevel, v.pulseTime),
      INCREMENT_VARIABLE() {
        const variable = lua.variable(v.variable)
        // Brackets keep a longer expression one operand: for n and a the line is n = n + (a), and
        // with no tokens it is n = n + 1.
        const step = v.increment_expression.length
          ? `(${lua.expression(v.increment_expression)})`
          : 1
        lua.line(`${variable} = ${variable} + ${step}`)
      },
    }
    // NO_ACTION and NO_TYPE have no entry, so they emit no action line.
    actions[v.type]?.()
    if (v.setTcp) lua.call('setTcp', v.tcp)
    if (v.collisionLevel !== -1) lua.call('setCollisionLevel', v.collisionLevel)
  },
  functions: (box) => ({
    'SetNode.test'(id) {
      const v = valuesOf(box.tree.nodeOf(id, set), set)
      // outcomeOf is spread last, so a message it carries replaces the success text.
      return stepsOfSet(box, { ...v, ioName: v.io }).map(({ subject, run }) => ({
        message: `${subject}: ${box.tree.world.t('success')}`,
        ...outcomeOf(box, run),
      }))
    },
  }),
})
