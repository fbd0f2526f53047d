import type { Component } from 'vue'
import type { FoundKind } from '@/program/load-kinds'
import type { Kind } from '@/program/model/kind'

// Loaded when the records are first needed. Each form is loaded when its kind is first shown.
const records = import.meta.glob<Kind>(['@/nodes/*/kind.ts', '@/plugins/*/nodes/*/kind.ts'], {
  eager: true,
  import: 'default',
})
const forms = import.meta.glob<Component>(['@/nodes/*/Form.vue', '@/plugins/*/nodes/*/Form.vue'], {
  import: 'default',
})

export default Object.entries(records).map(([file, kind]): FoundKind => ({
  kind,
  loadForm: forms[file.replace(/kind\.ts$/, 'Form.vue')],
}))
