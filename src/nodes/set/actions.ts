/*
 * Lets an operator try a Set node's effects without running the program, in one of two ways that
 * bySide tells apart. The tree side sends only the node's id and shows a toast for each result;
 * the document side posts the values it is given. canTest decides whether there is anything to
 * try, and test makes its own check before it sends.
 */
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { maySetNow } from '@/program/may-edit'
import type { Values } from '@/program/model/fields'
import { callNodeFunction } from '@/program/tree/node-functions'
import { setNodeApi } from '@/shared/paths'
import { textOf } from '@/shared/program/expression'
import { t } from '@/texts'
import { bySide } from '../common/by-side'
import { mayTest } from '../common/may-test'
import type set from './kind'

export type SetValues = Values<typeof set.fields>

interface Actions {
  canTest(values: SetValues, isComplete: boolean): boolean
  /** The box does at once what the node does. */
  test(id: string, values: SetValues): Promise<void>
}

/**
 * These can't be tried on their own, though a TCP or collision level in the same node still can.
 */
const NEEDS_A_RUN = ['NO_TYPE', 'EXPRESSION_OUTPUT', 'INCREMENT_VARIABLE']

export const setsOutputNow = ({ io, type }: SetValues) =>
  !!io && ![...NEEDS_A_RUN, 'NO_ACTION'].includes(type)

export const actions = bySide<Actions>({
  tree: {
    canTest: (v, isComplete) =>
      (isComplete && !NEEDS_A_RUN.includes(v.type)) ||
      (v.setTcp && !!v.tcp) ||
      v.collisionLevel > -1,
    async test(id) {
      if (!(await mayTest(id))) return
      const results = await callNodeFunction('SetNode', 'test', id)
      // No answer and an empty list both count as failure.
      if (!results?.length) return void toast(t('Failed'), 'error')
      for (const { success, message = '' } of results) toast(message, success ? 'success' : 'error')
    },
  },
  document: {
    canTest: (v) => setsOutputNow(v) || v.setTcp || v.collisionLevel > -1,
    async test(_, v) {
      if (!maySetNow()) return
      // The fields go out whatever the type. An unset level of -1 is sent as 0, and an empty io as
      // '<Output>'.
      await $service(setNodeApi.setTest, 'post', {
        type: v.type,
        setTcp: v.setTcp,
        tcp: v.tcp,
        pulseTime: v.pulseTime,
        pulseLevel: v.pulseLevel,
        aoValue: v.aoValue,
        boolValue: v.boolValue,
        variable: v.variable,
        expression: textOf(v.expression),
        ioName: v.io || '<Output>',
        spNumber: 0,
        collisionLevel: Math.max(v.collisionLevel, 0),
      })
      toast(t('success'), 'success')
    },
  },
})
