/*
 * Mounts the kit's fields alone after installing the directives, in the query's theme and language
 * or else redTheme and English.
 */
import { createApp } from 'vue'
import { installDirectives } from '@/kit/directives'
import { guardTaps } from '@/kit/taps'
import { applyTheme } from '@/shell/themes'
import { setLanguage } from '@/texts'
import Fields from './Fields.vue'

const wanted = new URLSearchParams(location.search)

guardTaps()
applyTheme(wanted.get('theme') ?? 'redTheme')
await setLanguage(wanted.get('lang') ?? 'en')
const app = createApp(Fields)
installDirectives(app)
app.mount('#app')
