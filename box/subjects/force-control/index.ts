import type { Vector } from '@/shared/geometry/frame'
import { subject } from '../../subject'

declare module '../../subject' {
  interface LiveState {
    /** With which the plate pushes the tool, along and about the axes of the base. Only force control feels it. */
    contact: { force: Vector }
  }
}

export default subject({
  live: () => ({ contact: { force: [0, 0, 0, 0, 0, 0] } }),
})
