import { dispatch, dispatchChange } from '../store'
import { openSdk } from './sdk-socket'
import { listen, openTopics } from './topics'

/** Opens the links to a control box, and lets the arm's state into the store. */
export function connect(ip: string) {
  dispatch('ipConnect/backendIP', ip)
  openSdk(ip)
  openTopics(ip)
  listen('actual_q', (joints) => dispatchChange('data/CURRENT_JOINT_POSITIONS', joints))
}
