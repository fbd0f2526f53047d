/*
 * Runs a program of a moving main loop and two Threads on a box without a browser, flips an input
 * a hundred times and reports the slowest answer of the output.
 */
import { pause } from '@/shared/waiting/pause'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../../box/box'
import {
  assign,
  expr,
  main,
  move,
  node,
  point,
  programOf,
  setOutput,
  waitFor,
} from '../../box/examples/build'
import { runTree } from '../../box/script/run-tree'

const TRIALS = 100

/** From an input's change to the output that a waiting Thread sets, while the arm moves and another Thread never waits. */
export default async function threadDelay() {
  const box = await startBox({ address: await freeAddress() })
  await powerUp(box)
  // Waits for the input to reach a level and then copies it to the output.
  const follow = (level: boolean) => [waitFor('DI00', level), setOutput('DO00', level)]
  const program = programOf(
    node('InitVariables', { n: expr('0') }),
    main(
      node('Loop', {}, move(point('Left', 0.45, 0.3, 0.3)), move(point('Right', 0.45, -0.3, 0.3))),
    ),
    node('Thread', {}, assign('n', '$n + 1')),
    node('Thread', {}, ...follow(true), ...follow(false)),
  )
  box.files.write('/threads.pro', JSON.stringify(program))
  box.openProgram.load('/threads.pro')
  runTree(box)
  // The arm's first movement shows that the program is running.
  while (box.arm.motion.isSteady) await pause(10)

  const delays: number[] = []
  for (let trial = 1; trial <= TRIALS; trial++) {
    // A random 20 to 40 ms keeps the changes from falling into step with the program's own rhythm.
    await pause(20 + Math.random() * 20)
    const changedAt = performance.now()
    // Odd trials set 1 and even ones 0, in the order in which the Thread waits for them.
    box.switches.setInput('DI00', trial % 2)
    while (box.switches.getSignal('DO00') !== trial % 2) await pause(1)
    delays.push(performance.now() - changedAt)
  }
  box.stop()
  return [{ name: 'thread-delay', value: Math.max(...delays), unit: 'ms' }]
}
