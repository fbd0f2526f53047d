/*
 * Gathers the functions of the link modules and the store in a global links object, for a test to
 * call from outside. What is drawn is the host for questions and one button that moves the arm
 * while it is held. The store is restored before anything is mounted.
 */
import { createApp, h } from 'vue'
import AskHost from '../../src/kit/AskHost.vue'
import '../../src/kit/controls.scss'
import * as connection from '../../src/link/connection'
import { moveOrder } from '../../src/link/move-orders'
import HoldButton from '../../src/link/HoldButton.vue'
import * as discovery from '../../src/link/discovery'
import * as power from '../../src/link/power'
import { getRobotProxy } from '../../src/link/sdk'
import { listen } from '../../src/link/topics'
import { applyTheme } from '../../src/shell/themes'
import { dispatch, restoreStore, saveStore, state } from '../../src/store'
import { setLanguage } from '../../src/texts'

// The links without any screen but their questions and a button that swings the arm: a test drives them and reads the
// store.
const all = { ...connection, ...discovery, ...power, getRobotProxy, listen, dispatch, state }
declare global {
  var links: typeof all
}
globalThis.links = all

// Together with the save on pagehide, which a reload fires too, this carries the store over from
// one load to the next.
restoreStore()
window.addEventListener('pagehide', saveStore)
applyTheme('redTheme')
await setLanguage('en')

/**
 * The sign goes against the joint's position, so the arm turns back towards zero: at 0.3 the order
 * is -0.2, at 0 or below it is 0.2.
 */
const swing = () => {
  const [joint] = state.data.CURRENT_JOINT_POSITIONS
  return moveOrder('speedJoint', [joint > 0 ? -0.2 : 0.2, 0, 0, 0, 0, 0])
}
createApp({
  render: () => [h(AskHost), h(HoldButton, { order: swing }, () => 'Swing')],
}).mount('#app')
