import { shallowRef, type Component } from 'vue'
import type { Kind } from './model/kind'
import { addKinds } from './model/kinds'

export interface FoundKind {
  kind: Kind
  loadForm?: () => Promise<Component>
}

let find: () => Promise<FoundKind[]>
let loading: Promise<void> | undefined
const forms = new Map<Kind, { loaded?: Component; load(): Promise<Component> }>()

export const hasKinds = shallowRef(false)

/** The start of the page says where the kinds come from. */
export function findKindsBy(finder: typeof find) {
  find = finder
}

/** Whoever uses the model waits for this first. After a failure the next call tries again. */
export function loadKinds() {
  return (loading ??= find().then(take, (error: unknown) => {
    loading = undefined
    throw error
  }))
}

function take(found: FoundKind[]) {
  addKinds(found.map(({ kind }) => kind))
  for (const { kind, loadForm } of found) {
    if (loadForm)
      forms.set(kind, { load: async () => (forms.get(kind)!.loaded = await loadForm()) })
  }
  hasKinds.value = true
}

/** A kind's form, loaded when it is first shown. Nothing for a kind that only explains itself. */
export const formOf = (kind: Kind) => forms.get(kind)
