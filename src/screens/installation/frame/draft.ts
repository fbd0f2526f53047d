import { onDeactivated, shallowRef } from 'vue'
import { onOtherInstallation } from '@/link/installation/current'
import { useHost, useMember } from './host'

export interface Draft<Data> {
  /** The edited record, or else the stored one. An edit replaces it as a whole. */
  value: Data | undefined
  readonly isChanged: boolean
  readonly isApplying: boolean
  /** False: the edits stay, and a Save that waited for them ends. */
  apply(): Promise<boolean>
  discard(): void
}

/** Edits that wait for the page's own Apply, or for Save. They go when the page is left. */
export function useDraft<Data>(
  stored: () => Data | undefined,
  store: (edited: Data) => Promise<boolean>,
) {
  const host = useHost()
  const edited = shallowRef<Data>()
  const applying = shallowRef<Promise<boolean>>()

  async function apply() {
    const sent = edited.value
    if (sent === undefined) return true
    if (!(await store(sent))) return false
    if (edited.value === sent) edited.value = undefined
    return true
  }

  const draft: Draft<Data> = {
    get value() {
      return edited.value ?? stored()
    },
    set value(next) {
      edited.value = next
    },
    get isChanged() {
      return edited.value !== undefined
    },
    get isApplying() {
      return !!applying.value
    },
    apply: () => (applying.value ??= apply().finally(() => (applying.value = undefined))),
    discard: () => (edited.value = undefined),
  }

  onOtherInstallation(draft.discard)
  onDeactivated(() => host.isAway || draft.discard())
  useMember(host.drafts, draft)
  return draft
}
