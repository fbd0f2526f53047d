/*
 * Mounts the expression part alone and fills the store from the query first: the box's address,
 * its interface version and whether the page counts as docked. What the query leaves out gets a
 * default.
 */
import { createApp } from 'vue'
import { guardTaps } from '@/kit/taps'
import { applyTheme } from '@/shell/themes'
import { dispatch } from '@/store'
import { setLanguage } from '@/texts'
import Expressions from './Expressions.vue'

const wanted = new URLSearchParams(location.search)

guardTaps()
applyTheme(wanted.get('theme') ?? 'redTheme')
await setLanguage(wanted.get('lang') ?? 'en')
// The mere presence of docked counts, so "?docked" and "?docked=0" both give electron.
dispatch('data/projectEnv', wanted.has('docked') ? 'electron' : 'prodBrowser')
dispatch('ipConnect/backendIP', wanted.get('box') ?? '')
dispatch('ipConnect/backendInterfaceVersion', wanted.get('version') ?? '1.42.0')
createApp(Expressions).mount('#app')
