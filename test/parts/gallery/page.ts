import { createApp } from 'vue'
import { guardKeys } from '@/kit/keyboard/guard'
import { applyTheme } from '@/shell/themes'
import { setLanguage } from '@/texts'
import Gallery from './Gallery.vue'

const wanted = new URLSearchParams(location.search)

guardKeys()
applyTheme(wanted.get('theme') ?? 'redTheme')
await setLanguage(wanted.get('lang') ?? 'en')
const app = createApp(Gallery)
app.mount('#app')
