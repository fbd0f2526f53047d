import { createApp, h } from 'vue'
import AskHost from '../../src/kit/AskHost.vue'
import '../../src/kit/controls.scss'
import * as connection from '../../src/link/connection'
import * as discovery from '../../src/link/discovery'
import * as power from '../../src/link/power'
import { getRobotProxy } from '../../src/link/sdk'
import { listen } from '../../src/link/topics'
import { applyTheme } from '../../src/shell/themes'
import { dispatch, restoreStore, saveStore, state } from '../../src/store'
import { setLanguage } from '../../src/texts'

// The links without any screen but their questions: a test drives them and reads the store.
const all = { ...connection, ...discovery, ...power, getRobotProxy, listen, dispatch, state }
declare global {
  var links: typeof all
}
globalThis.links = all

restoreStore()
window.addEventListener('pagehide', saveStore)
applyTheme('redTheme')
await setLanguage('en')
createApp({ render: () => h(AskHost) }).mount('#app')
