/*
 * Turns a pallet's fields into a grid and writes the Lua loop that goes through its places. The
 * script and the list of places get their grid from one function, so corners and counts agree
 * between them. The loop's round sets the counters before it moves and runs the children.
 */
import { teachInTree } from '@box/backend/tree/teaching'
import type { Box } from '@box/box'
import { inBox } from '@box/kinds'
import { taughtWaypoint } from '@box/script/names'
import { Code } from '@box/script/quote'
import { countOf, type Grid } from '@box/subjects/pallets'
import type { Values } from '@/program/model/fields'
import { countersOf } from '@/program/model/named'
import { configOf } from '@/program/model/values'
import { CORNERS, neededCorners } from './corners'
import { keyFor } from './follow'
import pallet from './kind'

/**
 * 0 becomes 1 and 2.4 becomes 2, so an empty count still leaves one place to visit.
 */
const counted = (count: number) => Math.max(1, Math.round(count))

/**
 * A height of 0 counts as 1 before the division, and 50 becomes 0.05.
 */
function gridOf(v: Readonly<Values<typeof pallet.fields>>, box: Box): Grid {
  const needed = neededCorners(v)
  return {
    // A corner that isn't needed has no weight in any place.
    corners: CORNERS.map(
      (name) => taughtWaypoint(box, needed.includes(name) ? v[name] : v.cornerPointA).pose,
    ),
    rows: counted(v.row),
    columns: counted(v.column),
    layers: counted(v.layer),
    height: (v.height || 1) / 1000,
  }
}

export default inBox(pallet, {
  script(v, lua) {
    const grid = gridOf(v, lua.box)
    const inLayer = grid.rows * grid.columns
    // A renamed counter is found under the key made of its first name; without an entry that name
    // itself is used.
    const [place, layer] = countersOf(v.pallet_name).map((name) =>
      lua.variable(String(configOf(lua.at.node)[keyFor(name)] || name)),
    )
    const feature = v.reference_feature_name
    const name = v.offset_correction
    const correction = name ? [name, lua.variable(name)] : []

    function round() {
      // The place counter runs on through the layers. With 2 rows and 3 columns a layer holds 6,
      // so place 7 gives 6 // 6 + 1 = layer 2.
      lua.line(`${place}, ${layer} = _place, (_place - 1) // ${inLayer} + 1`)
      lua.call('goToPalletPlace', feature, grid, new Code('_place'), ...correction)
      lua.children()
      lua.call('nextRound')
    }
    lua.leaving('leavePallet', feature, () =>
      // Lua's own break would leave only the pallet, and a Break means the Loop around it.
      lua.watched('true', () => lua.block(`for _place = 1, ${countOf(grid)} do`, round)),
    )
  },
  places: (v, box) => ({ feature: v.reference_feature_name, grid: gridOf(v, box) }),
  functions: (box) => ({
    'PalletNode.setWaypoint'(id, ...taught) {
      box.tree.nodeOf(id, pallet)
      return teachInTree(box, id, ...taught)
    },
  }),
})
