import { vi } from 'vitest'

/**
 * Answers the requests of a page that is tested in Node: `answer` gives the data of each service by its name, as in
 * "GET /api/health". A service that is missing there is refused.
 */
export function fakeBackend() {
  const backend = {
    answer: {} as Record<string, unknown>,
    /** The services asked so far, in order, and what they were given. */
    asked: [] as string[],
    given: {} as Record<string, unknown>,
  }
  vi.stubGlobal(
    'fetch',
    async (url: string, { method, body }: { method: string; body?: string }) => {
      const service = `${method} ${new URL(url).pathname}`
      backend.asked.push(service)
      backend.given[service] = body && JSON.parse(body)
      const isKnown = service in backend.answer
      return Response.json(isKnown ? { code: 200, data: backend.answer[service] } : { code: 400 })
    },
  )
  return backend
}
