/*
 * Checks that choosing a process gives an assembly its children and the keys of that process
 * alone.
 */
import { expect, test } from 'vitest'
import { edited, sketchOf } from '@test/helpers/sketch'
import { outlineOf } from '@/program/model/outline'
import { configOf } from '@/program/model/values'

// The counts are `assembly_type` and the process's fields: 1 + 13 for a search, and 1 + 11 for an
// insertion plus the three scales that both have. A new field changes them.
test.each([
  ['HOLE_SEARCH', 'AssemblyUntil(Empty)', 14, 'Float64_hole_search_guide_force'],
  [
    'COMPLIANT_INSERTION',
    'MoveDirection(Waypoint Waypoint) AssemblyUntil(Empty)',
    15,
    'Boolean_insert_max_depth_flag',
  ],
])('%s brings its children and only its own keys', (assembly_type, children, count, key) => {
  const step = edited('Program(*Assembly)', (draft) => draft.set(draft.selected, { assembly_type }))
  const keys = Object.keys(configOf(outlineOf(step.nodes).byId.get(step.selected)!.node))
  expect(sketchOf(step)).toBe(`Program(*Assembly(${children}))`)
  expect([keys.length, keys.includes(key)]).toEqual([count, true])
})
