import { openPart } from '../browser'

/** A page with one field of each kind; `query` may name a language and a theme. */
export const openFields = (query = '') => openPart('test/kit', { query })
