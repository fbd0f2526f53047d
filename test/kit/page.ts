/*
 * Mounts the kit's fields alone, in the theme and language of the query or else in redTheme and
 * English; mounting waits until the language is set.
 */
import { createApp } from 'vue'
import { installDirectives } from '../../src/kit/directives'
import { guardKeys } from '../../src/kit/keyboard/guard'
import { applyTheme } from '../../src/shell/themes'
import { setLanguage } from '../../src/texts'
import Fields from './Fields.vue'

const wanted = new URLSearchParams(location.search)

guardKeys()
applyTheme(wanted.get('theme') ?? 'redTheme')
await setLanguage(wanted.get('lang') ?? 'en')
const app = createApp(Fields)
installDirectives(app)
app.mount('#app')
