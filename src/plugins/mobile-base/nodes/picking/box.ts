/*
 * Writes the script of a picking node. While the bin has room, the arm turns the cutter, closes
 * it, cuts, carries the fruit to the next place and opens the cutter there. The taught points and
 * the rows and columns give the grid of places. Afterwards the script asks again whether the bin
 * is full and reports that through a variable and an output.
 */
import { inBox } from '@box/kinds'
import { taughtWaypoint } from '@box/script/names'
import { callOf, type Code } from '@box/script/quote'
import type { ScriptWriter } from '@box/script/writer'
import { armOrder, writeResult } from '@box/subjects/base-tasks/script'
import { countOf, type Grid } from '@box/subjects/pallets'
import type { Values } from '@/program/model/fields'
import picking from './kind'
import { countIn, neededPoints, POINTS } from './points'

type Picking = Readonly<Values<typeof picking.fields>>

function gridOf(v: Picking, { box }: ScriptWriter): Grid {
  const needed = neededPoints(v)
  // A corner that isn't needed has no weight in any place.
  const corners = POINTS.slice(0, 4).map(
    (point) => taughtWaypoint(box, v[needed.includes(point) ? point.field : 'corner_pose_1']).pose,
  )
  // A bin is a pallet of one layer: the texts `3` and `4` give 12 places.
  return { corners, rows: countIn(v.rows), columns: countIn(v.cols), layers: 1, height: 0 }
}

/**
 * Without a chosen output nothing is written.
 */
const writeOutput = (lua: ScriptWriter, output: string, level: boolean) =>
  output && lua.call('setOutput', output, level)

/** The bin's variable and its output say whether it is full. */
export function writeBinState(v: Picking, lua: ScriptWriter, isFull: boolean) {
  writeResult(lua, v.need_unload_flag_variable, isFull)
  // The level is the one that means "full". If it is false, a full bin writes false and a bin with
  // room writes true.
  writeOutput(lua, v.basket_change_io_channel, v.basket_change_io_level === isFull)
}

export default inBox(picking, {
  script(v, lua) {
    const grid = gridOf(v, lua)
    const bottom = taughtWaypoint(lua.box, v.center_bottom_pose).pose[2]
    // This is code, not a result, and the script runs it twice. The second check comes after
    // `fillBin`, so it can report a bin that this very fruit has filled.
    const isFull = callOf('isBinFull', countOf(grid))
    const move = (kind: 'joints' | 'pose', value: Code) =>
      lua.call('runMove', armOrder({ kind, of: { value } }))
    function setCutter(isClosed: boolean) {
      writeOutput(lua, v.prune_io_channel, v.prune_io_level === isClosed)
      writeOutput(lua, v.prune_io_channel_2, v.prune_io_level_2 === isClosed)
      // The delay is stored in thousandths: 100 becomes a sleep of 0.1. It follows both closing
      // and opening, before the next step starts.
      lua.call('sleep', v.cut_delay / 1000)
    }

    lua.block(`if not ${isFull} then`, () => {
      lua.call('finishMoves')
      // Degrees become radians here: 60 gives about 1.047.
      move('joints', callOf('cutterJoints', (v.cut_pose * Math.PI) / 180))
      setCutter(true)
      lua.call('cutFruit')
      move('pose', callOf('nextBinPlace', grid))
      // Only this middle move gets the bottom's third coordinate; the moves before and after it go
      // to the place without it.
      move('pose', callOf('nextBinPlace', grid, bottom))
      setCutter(false)
      move('pose', callOf('nextBinPlace', grid))
      lua.call('fillBin')
    })
    // This block and the `else` below form one statement, so nothing may be written between them.
    lua.block(`if ${isFull} then`, () => writeBinState(v, lua, true), '')
    lua.block('else', () => writeBinState(v, lua, false))
  },
})
