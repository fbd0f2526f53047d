import { dispatch } from '../store'
import { bothConnect } from './connection'
import { getTargetIpInfo } from './discovery'

/** Connects to the control box at an address that is already known. */
export async function connect(ip: string) {
  const info = await getTargetIpInfo(ip)
  dispatch('ipConnect/cacheConnect', true)
  return bothConnect(info)
}
