/*
 * Offers the functions for opening and saving files in a global dialogs object, so that a test can
 * call them without a screen. The store is told the box's address, its version and a stopped
 * program before the hosts for questions and the keyboard are mounted. Those hosts are what makes
 * a dialog opened by a test visible.
 */
import { createApp, h } from 'vue'
import * as files from '@/files/open-and-save'
import { ask } from '@/kit/ask'
import AskHost from '@/kit/AskHost.vue'
import { installDirectives } from '@/kit/directives'
import { letHandledErrorsPass } from '@/kit/uncaught'
import { guardTaps } from '@/kit/taps'
import KeyboardHost from '@/kit/keyboard/KeyboardHost.vue'
import { loadForms } from '@/link/api/shapes'
import { fitScreen } from '@/shell/screen'
import { applyTheme } from '@/shell/themes'
import { dispatch, state } from '@/store'
import { setLanguage } from '@/texts'

// Dialogs without a screen around them: a test opens them.
const all = { ...files, ask, state }
declare global {
  var dialogs: typeof all
}
globalThis.dialogs = all

// The query has to name the box; there is no default.
dispatch('ipConnect/backendIP', new URLSearchParams(location.search).get('box')!)
dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
dispatch('data/runStatusNow', 'Stopped')
fitScreen()
guardTaps()
applyTheme('redTheme')
// Neither needs the other, so they load side by side, and mounting waits for both.
await Promise.all([setLanguage('en'), loadForms()])
const app = createApp({ render: () => [h(AskHost), h(KeyboardHost)] })
letHandledErrorsPass(app)
installDirectives(app)
app.mount('#app')
