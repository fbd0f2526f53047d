import type { Component } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import { on } from '@/store/bus'

/** A dialog over all screens, of which there is one at most. */
export function overlayDialog<Answer>(component: Component) {
  let life: AbortController | undefined
  const close = () => life?.abort()
  on('clearLogViewEleDlg', close)

  return {
    isOpen: () => !!life,
    close,
    async open(props: object = {}) {
      if (life) return undefined
      life = new AbortController()
      const answer = await openDialog<Answer>(component, props, life)
      life = undefined
      return answer
    },
  }
}
