import { programTreeApi } from '@/shared/paths'
import { VERBS, type Method } from '@/shared/wire/api'
import type { NodeFunctionCall } from '@/shared/wire/program-tree'

// Requests that switch something on, or let a machine move or a program run. As with the calls of `sdk/orders.ts`, they
// leave the page only while the controller is heard. What switches off may come late.

type Change = Exclude<keyof BoxApi, `GET ${string}`>
type Body<Name extends Change> = Parameters<BoxApi[Name]>[0]

/** What says "off" in the body of an order. "never": nothing does. "no order": it begins nothing, whatever its name. */
type Off<Name extends Change> =
  | 'never'
  | 'no order'
  | { [Key in keyof Body<Name>]: Required<Pick<Body<Name>, Key>> }[keyof Body<Name>]
type Orders = { [Name in Change]?: Off<Name> }

/** These don't compile without their row. Any other order needs one as well. */
type SoundsLikeOrder = Extract<
  Change,
  `${string}/${'apply' | 'enable' | 'execute' | 'move' | 'run' | 'start' | 'test'}`
>

const OFF: Orders & Required<Pick<Orders, SoundsLikeOrder>> = {
  'POST /api/program-v2/execute-script': 'never',
  'POST /api/program/set/test': 'never',
  'PATCH /api/installation/general/payload/apply': 'never',
  'PATCH /api/welding/torch-dynamics/parameters/apply': 'never',
  'POST /api/installation/general/gripper/enable': { enable: false },
  'POST /api/installation/general/gripper/apply-setting': 'never',
  'POST /api/installation/general/background-script/run': 'never',
  'POST /api/installation/general/camera/start-auto-calib': 'never',
  'PUT /api/installation/general/toolIo': { toolVoltageOut: '0' },
  'POST /api/welding/line-laser/set-laser': { status: false },

  'PUT /api/installation/safety/apply': 'no order',
  'POST /api/installation/safety/collision/apply': 'no order',
  'POST /api/installation/general/drag-damping/apply': 'no order',
}

const isOff = (off: object, body: Record<string, unknown>) =>
  Object.entries(off).every(([key, value]) => body[key] === value)

/** Whether a request begins something. So do the `test` functions of nodes. */
export function isOrder(path: string, method: Method, data: unknown) {
  if (path === programTreeApi.callNodeFunction)
    return (data as NodeFunctionCall).funcName === 'test'
  const off = (OFF as Orders)[`${VERBS[method]} ${path}` as Change] ?? 'no order'
  return off === 'never' || (off !== 'no order' && !isOff(off, Object(data)))
}
