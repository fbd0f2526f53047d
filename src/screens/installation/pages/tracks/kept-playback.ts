import { state } from '@/store'

// The controller plays a track on while the browser loads the page anew.

export interface Playback {
  fileName: string
  /** How many samples the track has. */
  count: number
  /** Where it began. Samples are counted from 1. */
  from: number
}

const KEY = 'recordIsPlay'
const thisArm = () => `${state.ipConnect.backendIP}/${state.ipConnect.selectRobotArmIndex}`

export const keptPlayback = {
  get isThere() {
    return KEY in sessionStorage
  },
  keep: (playback: Playback) =>
    sessionStorage.setItem(KEY, JSON.stringify({ arm: thisArm(), playback })),
  drop: () => sessionStorage.removeItem(KEY),

  /** Nothing if the playback was that of another arm. */
  take(): Playback | undefined {
    const kept = JSON.parse(sessionStorage.getItem(KEY) ?? 'null')
    keptPlayback.drop()
    return kept?.arm === thisArm() ? kept.playback : undefined
  },
}
