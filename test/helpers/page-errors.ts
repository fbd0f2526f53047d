import { afterAll, afterEach, expect } from 'vitest'
import { closeBrowser, pageErrors } from './browser'

// An uncaught error in a page fails the test in which it was raised.
const check = () => expect(pageErrors.splice(0), 'uncaught errors in the page').toEqual([])
afterEach(check)
afterAll(check)
afterAll(closeBrowser)
