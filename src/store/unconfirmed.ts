import { shallowRef } from 'vue'

/**
 * Something is being made for the open program that no Save stores yet, such as a seam before its Confirm. The program
 * counts as unsaved meanwhile. It is no key of the store, since such work doesn't outlast a reload.
 */
export const hasUnconfirmedEdits = shallowRef(false)
