import { shallowReactive } from 'vue'
import { $service } from '@/link/api/service'
import { preferencesApi } from '@/shared/paths'

export const teachingMethods = { korvane: 'Wired Teaching', vistrel: 'Wireless Teaching' } as const

/** The kinds of teach pendant that the control box allows, to which it shall listen, and to which it does now. */
export interface TeachingMethod {
  allowed: readonly string[]
  chosen: string
  now: string
}

/** `isShown` tells whether the operator can choose: what nobody has seen changes nothing, or this client is locked out. */
export function useTeachingMethod(isShown: () => boolean) {
  const method = shallowReactive<TeachingMethod>({ allowed: [], chosen: '', now: '' })

  return {
    method,

    /** For this control box, or for one of another `type`. After a failure nothing is chosen. */
    async read(signal?: AbortSignal, type?: string) {
      Object.assign(method, { allowed: [], chosen: '' })
      const [{ allowed = [], default: chosen = '' }, now] = await Promise.all([
        $service(preferencesApi.defaultPrimaryHmi, 'get', { type }, { signal }),
        $service(preferencesApi.primaryHmi, 'get', undefined, { signal }),
      ])
      signal?.throwIfAborted()
      return Object.assign(method, { allowed, chosen, now })
    },

    /** Gives whether it is another one now. */
    async apply() {
      const { allowed, chosen, now } = method
      if (!isShown() || !allowed.includes(chosen) || chosen === now) return false
      await $service(preferencesApi.setPrimaryHmi, 'post', { type: chosen })
      return true
    },
  }
}
