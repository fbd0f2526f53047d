/*
 * Lets a developer provoke events over HTTP: `name` picks one of the switches, and the array in
 * the body holds its arguments. `applyCalls` runs that single call on a table built for the box,
 * and a failure it reports is thrown as an error.
 */
import { applyCalls } from '@/shared/wire/sdk'
import type { OccupiedRequest } from '@/shared/wire/socket'
import type { Box, Link } from '../box'
import type { Trouble } from '../doors/faults'
import type { Routes } from '../doors/http'

declare global {
  interface BoxApi {
    'POST /simulation/': (args: unknown[], name: string) => unknown
  }
}

/** What a developer can let happen: `curl -d '["socket"]' http://127.0.0.1:8090/simulation/cut` */
const switches = (box: Box) => ({
  cut: (link: Link) => box.cut(link),
  open: (link: Link) => box.open(link),
  restart: () => void setTimeout(box.restart, 100), // it answers first
  emergencyStop: () => box.arm.power.pressEmergencyStop(),
  releaseEmergencyStop: () => box.arm.power.releaseEmergencyStop(),
  collide: () => box.arm.collide(),
  trouble(path: string, trouble?: Trouble) {
    // Without a `trouble` this stores undefined, which overwrites whatever was set for the path
    // before.
    box.faults.calls[path] = trouble
  },
  setClock(offset: number) {
    box.clock.offset = offset
  },
  /** A six-axis one: the arm can then be guided along chosen axes only. */
  buildInForceSensor(model = 'FT6') {
    box.arm.forceSensor = model
    box.settings.set({ constrainedFreeDrive: 'open' })
  },
  setFreeDisk: (freeDisk: number) => box.settings.set({ freeDisk }),
  requestTakeOver: (device: OccupiedRequest) => box.clients.requestTakeOver(device),
  withdrawTakeOver: (device: OccupiedRequest) => box.clients.withdrawTakeOver(device),
  forceTakeOver: (device: OccupiedRequest) => box.clients.forceTakeOver(device),
})

export default (box: Box): Routes => ({
  async 'POST /simulation/'(args, name) {
    // The name and arguments become a chain of one call; a body that is no array counts as no
    // arguments.
    const answer = await applyCalls(switches(box), [
      { name, args: Array.isArray(args) ? args : [] },
    ])
    if (!answer.success) throw new Error(answer.error)
  },
})
