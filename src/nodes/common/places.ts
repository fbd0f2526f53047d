import type { Placement } from '@/program/model/placement'

/** What stands beside the main program, and is added while a node of the top level is selected. */
export const SECTION: Placement = { isTop: true, holds: 'steps', takesSteps: true }
