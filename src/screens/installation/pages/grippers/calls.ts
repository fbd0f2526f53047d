import { writeLog } from '@/host/log'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { GripperInterface } from '@/shared/wire/grippers'

/** A call of the controller's gripper interface. One that fails is logged, and gives nothing. */
export async function callGripper<Name extends keyof GripperInterface>(
  name: Name,
  ...args: Parameters<GripperInterface[Name]>
) {
  type Call = (...given: typeof args) => ReturnType<GripperInterface[Name]>
  try {
    return await (getRobotProxy().getGripperInterface()[name] as Call)(...args)
  } catch (error) {
    writeLog(`${name}(${args.join(', ')}) failed: ${String(error)}`, { level: 'ERROR' })
  }
}
