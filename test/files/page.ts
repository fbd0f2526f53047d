/*
 * Mounts the hosts of dialogs and keyboard without a screen, and puts the functions that open
 * dialogs on the global object, where a test can reach them. The address of the box comes from the
 * query and is stored before anything is mounted, as are the theme and the texts.
 */
import { createApp, h } from 'vue'
import * as files from '../../src/files/open-and-save'
import { ask } from '../../src/kit/ask'
import AskHost from '../../src/kit/AskHost.vue'
import '../../src/kit/controls.scss'
import { installDirectives } from '../../src/kit/directives'
import { guardKeys } from '../../src/kit/keyboard/guard'
import KeyboardHost from '../../src/kit/keyboard/KeyboardHost.vue'
import { fitScreen } from '../../src/shell/screen'
import { applyTheme } from '../../src/shell/themes'
import { dispatch, state } from '../../src/store'
import { setLanguage } from '../../src/texts'

// Dialogs without a screen around them: a test opens them.
const all = { ...files, ask, state }
/**
 * It takes `var` to give `globalThis` a typed property; `let` or `const` would not.
 */
declare global {
  var dialogs: typeof all
}
globalThis.dialogs = all

dispatch('ipConnect/backendIP', new URLSearchParams(location.search).get('box')!)
dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
dispatch('data/runStatusNow', 'Stopped')
fitScreen()
guardKeys()
applyTheme('redTheme')
await setLanguage('en')
const app = createApp({ render: () => [h(AskHost), h(KeyboardHost)] })
installDirectives(app)
app.mount('#app')
