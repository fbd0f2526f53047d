import { inject, provide, shallowReactive, type InjectionKey } from 'vue'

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

const VISIT: InjectionKey<ReturnType<typeof freshVisit>> = Symbol('visit')

/** What outlasts a change of panel, and ends with the screen. */
export const beginVisit = () => provide(VISIT, freshVisit())
export const useVisit = () => inject(VISIT)!
