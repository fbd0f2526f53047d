import { writeLog } from '@/host/log'
import { endOwner } from '@/kit/owner'
import type { ControllerInfo } from '@/shared/robot/machine'
import { Handled } from '@/shared/waiting/handled'
import { ConnectResult } from '@/shared/wire/access'
import { dispatch, state } from '@/store'

/** A control box that the operator has chosen, and one of its arms. */
export interface Connection {
  readonly info: ControllerInfo
  readonly address: string
  /** Of the backend's interface. */
  readonly version: string
  /** By which the controller knows the arm. */
  readonly arm: number
  /** The arm took the place of another one of the same box. */
  readonly isSwitch: boolean
  /** How the backend took the order to open its own link to the controller. Not set: it has not yet. */
  backendLink?: ConnectResult
  /** The controller's link, while it is being opened. */
  opening?: Promise<void>
  /** Ends when the operator leaves the box or the arm. Whatever loops, retries or loads ends with it. */
  readonly signal: AbortSignal
}

/** Whom to ask, and how long the answer is of use. */
export type BoxTarget = Pick<Connection, 'address' | 'signal'>

let life = new AbortController()
let boxLife = new AbortController()
let current: Connection | undefined

/** The control box that was chosen last, also when it is left or was never reached. */
export const chosenConnection = (): Connection | undefined => current

const targetUntil = ({ signal }: AbortController): BoxTarget => ({
  address: state.ipConnect.backendIP,
  signal,
})

/** The connected box, for what an operator starts with its arm: it ends with a change of arm. */
export const currentArm = () => targetUntil(life)

/** The connected box, for what has nothing to do with an arm: it outlasts a change of arm. */
export const currentBox = () => targetUntil(boxLife)

/** Ends the connection before. */
export function beginConnection(info: ControllerInfo, arm: number) {
  endConnection()
  boxLife = new AbortController()
  return begin(info, arm)
}

function begin(info: ControllerInfo, arm: number): Connection {
  life = new AbortController()
  dispatch('ipConnect/chosenBox', { ...info, lastRobotIndex: arm })
  const { ip: address, interfaceVersion: version = '' } = info // very old ones tell none
  return (current = { info, address, version, arm, isSwitch: false, signal: life.signal })
}

/** Begins a connection to another arm of the same box. */
export function beginArmSwitch(arm: number) {
  const { info, backendLink } = current!
  endOwner('arm')
  endArm()
  return (current = { ...begin(info, arm), backendLink, isSwitch: true })
}

const endArm = () => life.abort(new Handled('The connection was given up'))

export function endConnection() {
  endOwner('box')
  endArm()
  boxLife.abort(life.signal.reason)
}

/** Waits for an answer for as long as it is of use: `await unlessAborted(connection, getRobotProxy()…)`. */
export function unlessAborted<T>({ signal }: Pick<Connection, 'signal'>, answer: PromiseLike<T>) {
  return new Promise<T>((resolve, reject) => {
    const giveUp = () => reject(signal.reason)
    if (signal.aborted) return giveUp()
    signal.addEventListener('abort', giveUp, { once: true })
    Promise.resolve(answer)
      .then(resolve, reject)
      .finally(() => signal.removeEventListener('abort', giveUp))
  })
}

/** Lets a task go on by itself: its failure stops nobody else. */
export function inBackground(task: Promise<unknown>) {
  task.catch((error) => writeLog(String(error), { level: 'WARN', module: 'CONNECT' }))
}
