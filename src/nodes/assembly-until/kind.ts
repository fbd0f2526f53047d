/*
 * Describes a stop condition of an assembly: a time limit, a force limit and an expression, each
 * with its own switch. A limit's value shows in the title only while its switch is on.
 */
import { bool, float64 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import { after, isOfKind } from '@/program/model/placement'
import { force, show } from '@/shared/formats/units'

export default kind({
  type: { tree: 'AssemblyUntilNode', document: 'AssemblyUntil' },
  icon: 'assemblyUntil',
  fields: {
    time_limit_switch: bool(false),
    time_limit_value: float64(5), // s
    force_limit_switch: bool(false),
    force_limit_value: float64(200), // N
    expression_switch: bool(false),
  },
  place: {
    holds: 'steps',
    takesSteps: true,
    within: ['Assembly'],
    // On the assembly itself a new node goes behind the last child, so at index 3 of three
    // children; elsewhere it goes right after the place given.
    spot: (at) =>
      isOfKind(at, 'Assembly') ? { parent: at, index: childrenOf(at.node).length } : after(at),
  },
  title(v, { t, units }) {
    // A switch that is off leaves false, which the filter drops. With only the time limit on, at
    // 5, the title is 'Until: timeout 5 s'.
    const limits = [
      v.time_limit_switch && t('timeout %1 s', v.time_limit_value),
      v.force_limit_switch &&
        t(
          'max force %1',
          `${Number(show(v.force_limit_value, force, units))} ${force(units).unit}`,
        ),
    ].filter(Boolean)
    return limits.length ? t('Until: %1', limits.join(' , ')) : t('Until')
  },
  // One switch is enough. With all three off, the time switch stands for the lot.
  missing: (v) =>
    v.time_limit_switch || v.force_limit_switch || v.expression_switch ? [] : ['time_limit_switch'],
})
