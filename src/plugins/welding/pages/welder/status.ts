import { shallowRef } from 'vue'
import { useScope } from '@/kit/scope'
import { isHandled } from '@/shared/waiting/handled'
import { state } from '@/store'
import { tellWelderTrouble, weldingRpcCall } from '../../welder/rpc'

const EVERY = 300 // ms
/** A service that hangs must not go on showing a welder that is ready. */
const PATIENCE = 10_000 // ms

/** A value that the service left out isn't set. */
export interface WelderStatus {
  isConnected: boolean
  welderIsReady: boolean
  arc: boolean
  feedbackCurrent?: number
  feedbackVoltage?: number
}

const NOT_CONNECTED: WelderStatus = {
  isConnected: false,
  welderIsReady: false,
  arc: false,
  feedbackCurrent: 0,
  feedbackVoltage: 0,
}

const numberIn = (value: unknown) => (typeof value === 'number' ? value : undefined)

/** One call after the other: a browser has few connections to a port, and the stop of a key must find one free. */
async function readStatus(signal: AbortSignal): Promise<WelderStatus> {
  async function read(method: Parameters<typeof weldingRpcCall>[0]): Promise<unknown> {
    const options = { signal, timeout: PATIENCE, errorMsg: false, silent: true }
    const { result } = await weldingRpcCall(method, [], options)
    return Array.isArray(result) ? result[1] : undefined
  }
  return {
    isConnected: !!(await read('Welder.isConnected')),
    welderIsReady: !!(await read('Welder.welderIsReady')),
    arc: !!(await read('Welder.getArcStatus')),
    feedbackCurrent: numberIn(await read('Welder.getFeedbackCurrent')),
    feedbackVoltage: numberIn(await read('Welder.getFeedbackVoltage')),
  }
}

/** The welder's state while the page is shown. A service that fails is told of once, until it has answered again. */
export function useWelderStatus() {
  const status = shallowRef(NOT_CONNECTED)
  const isFailing = shallowRef(false)

  async function look(signal: AbortSignal) {
    try {
      status.value = await readStatus(signal)
      isFailing.value = false
    } catch (error) {
      status.value = NOT_CONNECTED
      if (isHandled(error) || isFailing.value) return
      isFailing.value = true
      // A box that is gone as a whole has its own notice.
      if (state.ipConnect.backendWsRes) tellWelderTrouble((error as Error).message)
    }
  }

  useScope().poll(look, EVERY)
  return { status, isFailing }
}
