import { taughtWaypoint } from '../../script/names'
import type { Code } from '../../script/quote'
import type { ScriptWriter } from '../../script/writer'
import type { Order, Target } from '../ways/order'

// What the scripts of the base's kinds have alike.

/** A node whose form was never shown has no variable. */
export function writeResult(lua: ScriptWriter, variable: string, result: Code | boolean) {
  lua.line(`${variable ? lua.variable(variable) : 'local _'} = ${result}`)
}

/** A move for a node that has no speeds of its own. */
export const armOrder = (to: Target): Order => ({
  path: { kind: 'joint', to },
  tool: true,
  speed: 1,
  acceleration: 1.5,
  inJoints: true,
})

export function taughtTarget({ box }: ScriptWriter, name: string): Target {
  const { pose, position, tcpOffset } = taughtWaypoint(box, name)
  return { kind: 'taught', pose, position, tcpOffset, usesJoints: true }
}
