/*
 * Offers the welder to remote callers as JSON-RPC methods over one HTTP route. A request is looked
 * up by its method name, held back if a fault asks for it, and then run on the box's welder.
 * Setters answer with a result code alone, while most getters pair the welder's trouble code with
 * the value. Such trouble travels inside a normal result; the error field is for unknown methods
 * and invalid requests.
 */
import {
  WelderRpcResultCode as Code,
  type WelderMethods,
  type WelderRpcApi,
  type WelderRpcReply,
  type WelderSwitch,
} from '@/shared/wire/welder'
import type { Box } from '../../../box'
import type { Port } from '../../../subject'
import type { Measure } from './curves'
import type { Welder } from './welder'

const NO_METHOD = { code: -32601, message: 'Method not found' }
const INVALID_REQUEST = -32600

/**
 * Parameters are unknown because they come off the wire: the declared types don't hold at run
 * time.
 */
type Methods = {
  [Name in keyof WelderMethods]: (param: unknown) => ReturnType<WelderMethods[Name]>
}

function methodsOf(welder: Welder): Methods {
  // No conversion takes place: 1 instead of true is answered with InvalidParam, and so is a
  // missing parameter.
  const toSwitch = (what: WelderSwitch) => (isOn: unknown) =>
    typeof isOn === 'boolean' ? welder.switchByHand(what, isOn) : Code.InvalidParam
  const toGive = (measure: Measure) => (value: unknown) =>
    typeof value === 'number' ? welder.giveByHand(measure, value) : Code.InvalidParam

  return {
    'Welder.setWireFeedStatus': toSwitch('wire_port'),
    'Welder.setWireFeedBackStatus': toSwitch('snag_port'),
    'Welder.setArcStatus': toSwitch('arc_port'),
    'Welder.setGasStatus': toSwitch('gas_port'),
    'Welder.setGivenCurrent': toGive('current'),
    'Welder.setGivenVoltage': toGive('voltage'),
    'Welder.isConnected': () => [welder.trouble, !welder.trouble],
    'Welder.welderIsReady': () => [welder.trouble, welder.readState().isReady],
    'Welder.getArcStatus': () => [welder.trouble, welder.readState().isBurning],
    'Welder.getFeedbackCurrent': () => [welder.trouble, welder.readState().current],
    'Welder.getFeedbackVoltage': () => [welder.trouble, welder.readState().voltage],
    'Welder.getSupportedCommModes': () => welder.modes,
  }
}

/** JSON-RPC 2.0. A method can be delayed or held by its name, as a path can. */
export function welderPort({ welder, faults }: Box): Port<WelderRpcApi> {
  const methods = methodsOf(welder)
  return {
    envelope: ({ data, message, message_cn }) =>
      data ?? { jsonrpc: '2.0', id: null, error: { code: INVALID_REQUEST, message, message_cn } },
    routes: {
      async 'POST /jsonrpc'({ method, params, id }): Promise<WelderRpcReply> {
        // Looks at own keys only. Otherwise 'constructor', which every object inherits, would pass
        // for a method.
        if (!Object.hasOwn(methods, method)) return { jsonrpc: '2.0', id, error: NO_METHOD }
        // Waits before the method runs, so a delayed getter tells the state after the delay, not
        // the one at the request.
        await faults.waitOf(method)
        // One parameter at most is used; further ones are ignored.
        return { jsonrpc: '2.0', id, result: methods[method as keyof Methods](params[0]) }
      },
    },
  }
}
