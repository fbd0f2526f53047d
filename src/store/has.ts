/*
 * Answers by name what the connected backend supports. Each gate becomes a computed check of its
 * version patterns, so answers follow the backend's version, and `reactive` unwraps them to
 * booleans.
 */
import { computed, reactive } from 'vue'
import { gates, type Gate } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import { state } from './index'

export const $checkBackendVersion = (...patterns: readonly string[]) =>
  checkVersion(state.ipConnect.backendInterfaceVersion, ...patterns)

const answers = Object.entries(gates).map(([gate, patterns]) => [
  gate,
  computed(() => $checkBackendVersion(...patterns)),
])

/** `if (has.programStep)`: what the connected backend can do. */
export const has = reactive(Object.fromEntries(answers)) as Readonly<Record<Gate, boolean>>
