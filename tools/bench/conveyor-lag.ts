/*
 * Lets a box run a conveyor program and gives the worst distance between tool and workpiece in mm.
 * The outputs tell how far the program is: DO01 that the arm is ready for a workpiece, DO00 that
 * it has reached it. Measuring goes on from there until the workpiece passes UNTIL_Y.
 */
import { lengthOf, minus } from '@/shared/geometry/frame'
import { pause } from '@/shared/waiting/pause'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box/box'
import { main, move, point, programOf, setOutput, waitFor } from '../../box/examples/build'
import { conveyor } from '../../box/examples/conveyor'
import { runTree } from '../../box/script/run-tree'

const UNTIL_Y = 0.25 // m, shortly before the end of the workspace

/** How far the tool is from the workpiece that it follows, at 100 mm/s. */
export default async function conveyorLag() {
  const box = await startBox({ address: await freeAddress() })
  const { arm, switches } = box
  await powerUp(box)
  const onIt = move(point('On_it', 0.45, -0.24, 0.2), { type: 'MOVE_L' })
  // Nothing here sets DI00, so the program waits inside the conveyor node and the tool keeps
  // following while it is measured.
  const tracked = [onIt, setOutput('DO00', true), waitFor('DI00')]
  const ready = move(point('Ready', 0.45, -0.24, 0.26))
  const program = programOf(main(ready, setOutput('DO01', true), conveyor({}, tracked)))
  box.files.write('/lag.pro', JSON.stringify(program))
  box.openProgram.load('/lag.pro')
  switches.setBeltSpeed(0.1)
  runTree(box)
  while (!switches.getSignal('DO01')) await pause(10)
  switches.layWorkpiece()
  while (!switches.getSignal('DO00')) await pause(10)

  // The place is read afresh at each turn, and its y decides whether to go on. A gap of 0.002 m is
  // reported as 2 mm.
  let worst = 0
  for (let place; (place = switches.getWorkpiecePlace()!)[1] < UNTIL_Y; await pause(1))
    worst = Math.max(worst, lengthOf(minus(place, arm.pose.slice(0, 3))))
  box.stop()
  return [{ name: 'conveyor-lag', value: 1000 * worst, unit: 'mm' }]
}
