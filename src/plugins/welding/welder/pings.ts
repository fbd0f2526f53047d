import { fetchFromBox } from '@/link/api/http'
import { weldingWelderApi } from '@/shared/paths/welding'

const MOST_TURNS = 3

/** Tell the box that a finger is still on its key. What that works ends by itself half a second after the last one. */
export function pingsTo(ip: string) {
  const life = new AbortController()
  const { signal } = life
  let underWay = 0
  let turns = 0
  let tell = () => {}
  const arrival = new Promise<void>((hear) => (tell = hear))

  return {
    /** Ends with the press: a ping that is still on its way must not keep alive what was let go. */
    signal,
    end: () => life.abort(),
    /** The first one has come through: from now on there are no gaps. */
    arrival,

    /**
     * To be called every 100 ms. A browser opens six connections to a box. On a slow network, where the answers take
     * longer than that, the pings share them evenly, and spare it the question whether it may send them.
     */
    send() {
      if (++turns < Math.min(underWay, MOST_TURNS)) return
      turns = 0
      const headers = underWay > 1 ? { 'content-type': 'text/plain' } : undefined
      const path = weldingWelderApi.ioPing + Date.now()
      underWay++
      fetchFromBox({ ip, path, method: 'post', headers, signal })
        .catch(() => {})
        .finally(() => (underWay--, tell()))
    },
  }
}
