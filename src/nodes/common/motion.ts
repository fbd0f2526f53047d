import { float64, nameOf } from '@/program/model/fields'
import { placementOf } from '@/program/model/kinds'
import type { Place } from '@/program/model/outline'
import { after, firstIn, isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import type { Known, Speed } from '@/program/model/world'
import { robotDefault, type RobotConfiguration } from '@/shared/robot/robot-default'

/** A new node has the arm's default; the usual one where that is 0 or missing. */
function byDefault(read: (robot: RobotConfiguration) => number | undefined) {
  const usual = read(robotDefault)!
  return float64(usual, { first: ({ robot }) => read(robot) || usual })
}

export const jointSpeed = byDefault(({ Joint }) => Joint?.v_joint_default) // rad/s
export const jointAcceleration = byDefault(({ Joint }) => Joint?.a_joint_default) // rad/s²
export const toolSpeed = byDefault(({ Tool }) => Tool?.v_tool_default) // m/s
export const toolAcceleration = byDefault(({ Tool }) => Tool?.a_tool_default) // m/s²

/** The base, also where a file names none. A new node of a document has it in the operator's language. */
export const feature = {
  ...nameOf('feature', { first: ({ side, t }) => (side === 'document' ? t('Base') : 'Base') }),
  start: 'Base',
}

export const perAxis = <T>(value: T) => Array<T>(6).fill(value)

export const frameNeeds = (v: { useActiveTCP: boolean; tcp: string }): ('feature' | 'tcp')[] =>
  !v.useActiveTCP && v.tcp ? ['feature', 'tcp'] : ['feature']

/** The speeds that the arm doesn't allow. */
export const beyondLimits = <Name extends Speed>(
  values: Record<Name, number>,
  known: Known,
  ...names: Name[]
) => names.filter((name) => values[name] < 0 || values[name] > (known.limitOf?.(name) ?? Infinity))

/** Nothing for a node that is no Move. */
export const moveTypeOf = (at?: Place) =>
  isOfKind(at, 'Move') ? (valuesOf(at!.node).type as string) : undefined

/** Where a node goes that belongs into one of these kinds. */
export function spotIn(at: Place, ...holders: string[]) {
  const isHolder = isOfKind(at, ...holders) && !isOfKind(at.parent, ...holders)
  return isHolder || placementOf(at.node).takesSteps ? firstIn(at) : after(at)
}
