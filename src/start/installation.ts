import { defineComponent, h } from 'vue'
import type { PageRecord } from '@/screens/installation/frame/record'
import Installation from '@/screens/installation/Installation.vue'

// The records load with the screen; a page's own code loads when it is opened.
const records = import.meta.glob<PageRecord>(
  ['@/screens/installation/pages/*/page.ts', '@/plugins/*/pages/*/page.ts'],
  { eager: true, import: 'default' },
)
const pages = Object.values(records)

export default defineComponent(() => () => h(Installation, { pages }))
