import { shallowReadonly, shallowRef } from 'vue'

const covers = shallowRef(true)

/** A picture covers the page until it is known what to show. */
export const isPageCovered = shallowReadonly(covers)
export const showPage = () => void (covers.value = false)
