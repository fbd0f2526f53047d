import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import { closeBrowser, pageErrors } from './browser'
import { built } from './build'

// Whoever comes first builds the page. That is no part of a test's time.
beforeAll(async () => void (await built()))

// An uncaught error in a page fails the test in which it was raised.
const check = () => expect(pageErrors.splice(0), 'uncaught errors in the page').toEqual([])
afterEach(check)
afterAll(check)
afterAll(closeBrowser)
