import { dispatch, dispatchChange } from '../store'
import { connectSdk } from './sdk'
import { listen, listenToArm } from './topics'

/** Opens the links to a control box, and lets the arm's state into the store. */
export async function connect(ip: string) {
  dispatch('ipConnect/backendIP', ip)
  dispatch('ipConnect/reqUrl', `http://${ip}:8090`)
  listen('actual_q', (joints) => dispatchChange('data/CURRENT_JOINT_POSITIONS', joints))
  if (await connectSdk(ip)) listenToArm(0)
}
