import { inject, provide, shallowReactive, type InjectionKey } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { mayDiscard } from '@/kit/may-discard'

const freshVisit = () =>
  shallowReactive({
    /** Typed, but not written. */
    controlBoxNumber: '',
    selectedOem: '',
    /** The OEM package that is switched on or off with the restart. */
    oemChoice: { name: '', status: false },
    /** `path` is its folder. */
    file: undefined as { name: string; path: string } | undefined,
    text: '',
    /** `text` as it was read, or last saved. */
    savedText: '',
    isEditing: false,
  })

type Visit = ReturnType<typeof freshVisit>

const VISIT: InjectionKey<Visit> = Symbol('visit')

/** What outlasts a change of panel, and ends with the screen. */
export function beginVisit() {
  const visit = freshVisit()
  provide(VISIT, visit)
  onBeforeRouteLeave(() => mayCloseFile(visit))
}
export const useVisit = () => inject(VISIT)!

/** The edited file would lose what isn't saved. */
export const mayCloseFile = async ({ text, savedText }: Visit) => text === savedText || mayDiscard()
