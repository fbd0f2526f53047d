import { $service } from '@/link/api/service'
import { variables } from '@/link/installation/lists'
import { waypointApi } from '@/shared/paths'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import { has } from '@/store/has'
import { NAMED, spaceOf } from '../model/named'
import { everyNode } from '../model/outline'
import { referencePointsOf, usesOf } from '../model/references'
import { untaught } from '../model/waypoints'
import type { Life } from '../turns'
import { enter, enterWaypoint, entryOf, isThere, strike, unreadWaypoints } from './inventory'
import { doubtVariables } from './known'
import { isTaught } from './named-things'

/**
 * What came with a file and no node tells: poses, and variables that only expressions name. It is entered while the box
 * has it, since another one would lack it. A timer without its node is of no use: it was cut before the file was saved.
 */
export async function learnFromFile(nodes: readonly ProgramNode[], { signal }: Life) {
  const options = { signal, silent: true }
  const isNamed = (name: string) => named.has(name) && !entryOf({ sort: 'variable', name })
  const named = new Set(
    everyNode(nodes).flatMap((node) =>
      usesOf(node).flatMap(({ sort, name }) => (spaceOf(sort) === 'variable' ? name : [])),
    ),
  )

  async function readPoses(names: string[]) {
    if (has.waypointBulk) return $service(waypointApi.waypointGetBulk, 'post', { names }, options)
    const all: Record<string, Waypoint | null> = {}
    for (const name of names)
      all[name] = await $service(waypointApi.waypointGetByName, 'get', undefined, {
        ...options,
        name,
      })
    return all
  }
  async function learnPoses() {
    const names = unreadWaypoints().map(({ name }) => name)
    if (!names.length) return
    const all = await readPoses(names)
    if (!all) return // nothing told is not "none is taught"
    // Those that have come since were not asked for, and may be taught.
    for (const { name } of unreadWaypoints())
      if (names.includes(name))
        enterWaypoint(name, isTaught(all[name]) ? all[name]! : untaught(name))
    // A pallet's point lies at its first corner.
    for (const { name, waypoint } of referencePointsOf(nodes)) {
      const point = { sort: 'referencePoint', name } as const
      const data = entryOf({ sort: 'waypoint', name: waypoint })?.data
      if (isThere(point) && !entryOf(point)?.data && isTaught(data)) enter({ ...point, data })
    }
  }
  async function learnVariables() {
    if (![...named].some(isNamed)) return
    const end = doubtVariables() // until the timers are known
    try {
      const own = (await variables.latest()).filter(({ name, type }) => type === 0 && isNamed(name))
      if (!own.length) return
      const timers = await $service(NAMED.timer.all, 'get', undefined, options)
      signal.throwIfAborted()
      for (const { name } of own.filter((one) => isNamed(one.name))) {
        const isTimer = timers.some((timer) => timer.name === name)
        if (isTimer) strike({ sort: 'timer', name })
        else enter({ sort: 'variable', name })
      }
    } finally {
      end()
    }
  }
  await Promise.allSettled([learnPoses(), learnVariables()])
}
