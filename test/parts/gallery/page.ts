/*
 * Mounts the gallery alone, with tap guarding on, in the theme and language that the query names
 * or their defaults.
 */
import { createApp } from 'vue'
import { guardTaps } from '@/kit/taps'
import { applyTheme } from '@/shell/themes'
import { setLanguage } from '@/texts'
import Gallery from './Gallery.vue'

const wanted = new URLSearchParams(location.search)

guardTaps()
applyTheme(wanted.get('theme') ?? 'redTheme')
await setLanguage(wanted.get('lang') ?? 'en')
const app = createApp(Gallery)
app.mount('#app')
