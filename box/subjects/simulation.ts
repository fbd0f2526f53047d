import type { Link } from '../box'
import type { Trouble } from '../doors/faults'
import { applyChecked } from '../doors/rpc'
import { subject } from '../subject'

declare global {
  interface BoxApi {
    'POST /simulation/': (args: unknown, name: string) => unknown
  }
}

declare module '../subject' {
  interface Switches {
    cut(link: Link): void
    open(link: Link): Promise<void>
    restart(): void
    /** For the path of a service or the name of an SDK call; without a trouble all is well again. */
    trouble(call: string, trouble?: Trouble): void
    /** ms ahead of this machine's clock. */
    setClock(offset: number): void
  }
}

/** The switches of all subjects over HTTP: `curl -d '["socket"]' http://127.0.0.1:8090/simulation/cut` */
export default subject({
  routes: (box) => ({
    async 'POST /simulation/'(args, name) {
      const answer = await applyChecked(box.switches, box.types.switches, [
        { name, args: Array.isArray(args) ? args : [] },
      ])
      if (!answer.success) throw new Error(answer.error)
      return answer.params
    },
  }),
  switches: (box) => ({
    cut: (link) => box.cut(link),
    open: (link) => box.open(link),
    restart: () => void box.timers.after(100, box.restart), // it answers first
    trouble(call, trouble) {
      box.faults.calls[call] = trouble
    },
    setClock(offset) {
      box.clock.offset = offset
    },
  }),
})
