/*
 * Gives a test the link modules, the service and the store through a global links object, and
 * draws just the question host and a hold button that moves the arm. The store is restored before
 * the first render and saved when the page is left, so a reload goes on from the same state. The
 * test for the 3D view loads this page too, for its connection.
 */
import { createApp, h } from 'vue'
import AskHost from '@/kit/AskHost.vue'
import { letHandledErrorsPass } from '@/kit/uncaught'
import { $service } from '@/link/api/service'
import * as connection from '@/link/connection'
import { moveOrder } from '@/link/motion/move-orders'
import HoldButton from '@/link/motion/HoldButton.vue'
import * as discovery from '@/link/connection/discovery'
import * as power from '@/link/power/power'
import { getRobotProxy } from '@/link/sdk/sdk'
import { listen } from '@/link/sdk/topics'
import { applyTheme } from '@/shell/themes'
import { dispatch, state } from '@/store'
import { restoreStore, saveStore } from '@/store/keep'
import { setLanguage } from '@/texts'

// The links without any screen but their questions and a button that swings the arm: a test drives them and reads the
// store.
const all = {
  ...connection,
  ...discovery,
  ...power,
  $service,
  getRobotProxy,
  listen,
  dispatch,
  state,
}
declare global {
  var links: typeof all
}
globalThis.links = all

// Awaited, so that theme, language and the first render come after the stored state is back.
await restoreStore()
window.addEventListener('pagehide', saveStore)
applyTheme('redTheme')
await setLanguage('en')

/**
 * Drives the first joint towards zero, so that repeated swings don't carry it off to one side: 0.3
 * gives -0.2, and -0.1 gives 0.2.
 */
const swing = () => {
  const [joint] = state.data.CURRENT_JOINT_POSITIONS
  return moveOrder('speedJoint', [joint > 0 ? -0.2 : 0.2, 0, 0, 0, 0, 0])
}
const app = createApp({
  render: () => [h(AskHost), h(HoldButton, { order: swing }, () => 'Swing')],
})
// Set up before mounting, so it also covers errors from the first render.
letHandledErrorsPass(app)
app.mount('#app')
