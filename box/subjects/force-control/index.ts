import type { Vector } from '@/shared/geometry/frame'
import { subject } from '../../subject'
import { forceOffset, type ForceSettings } from './compliance'
import { holeSearch, type SearchSettings } from './hole-search'
import { insertion, type InsertionSettings } from './insertion'
import { runProcess, type Limit } from './process'

declare module '../../subject' {
  interface LastingState {
    /** Of the plate, in m. */
    hole: { x: number; y: number }
  }
  interface LiveState {
    /** With which the plate pushes the tool, along and about the axes of the base. Only force control feels it. */
    contact: { force: Vector }
  }
  interface Switches {
    /** The one hole of the plate, in m from the base. */
    moveHole(x: number, y: number): void
  }
}

export type Assembly = { search: SearchSettings } | { insertion: InsertionSettings }

export default subject({
  lasting: () => ({ hole: { x: 0.456, y: 0.2 } }),
  live: () => ({ contact: { force: [0, 0, 0, 0, 0, 0] } }),
  luaOfNodes: (box) => ({
    startForce(id: number, settings: ForceSettings) {
      return box.program.offsets.begin(this, id, () => forceOffset(box, settings))
    },
    runAssembly(assembly: Assembly, ...limits: Limit[]) {
      return runProcess(box, this, limits, () =>
        'search' in assembly
          ? holeSearch(box, assembly.search, limits)
          : insertion(box, assembly.insertion, limits),
      )
    },
  }),
  switches: ({ hole }) => ({ moveHole: (x, y) => void Object.assign(hole, { x, y }) }),
})
