/*
 * Mounts the mobile base's controller page at full height, with the hosts for questions and the
 * keyboard beside it. The store is given the box's address and the flags of a standing connection
 * first, because the page is shown without the usual connecting. Language and forms are loaded
 * before the first render.
 */
import { createApp, h } from 'vue'
import AskHost from '@/kit/AskHost.vue'
import { guardTaps } from '@/kit/taps'
import KeyboardHost from '@/kit/keyboard/KeyboardHost.vue'
import { letHandledErrorsPass } from '@/kit/uncaught'
import { loadForms } from '@/link/api/shapes'
import Controller from '@/plugins/mobile-base/pages/controller/Controller.vue'
import { navList } from '@/plugins/mobile-base/pages/controller/tabs'
import { fitScreen } from '@/shell/screen'
import { applyTheme } from '@/shell/themes'
import { dispatch } from '@/store'
import { setLanguage } from '@/texts'

// The base's page with the tab that operators aren't offered. Its box has the address of this page.
navList.configure.isShow = true
dispatch('ipConnect/backendIP', location.hostname)
// These two flags just state that there is a connection; none is made here.
dispatch('ipConnect/cacheConnect', true)
dispatch('ipConnect/backendWsRes', true)
fitScreen()
guardTaps()
applyTheme('redTheme')
// A failure of either load rejects the whole, and then nothing is mounted.
await Promise.all([
  setLanguage(new URLSearchParams(location.search).get('lang') ?? 'en'),
  loadForms(),
])
const app = createApp({
  render: () => [h(Controller, { style: 'height: 100vh' }), h(AskHost), h(KeyboardHost)],
})
letHandledErrorsPass(app)
app.mount('#app')
