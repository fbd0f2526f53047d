import { START_AUTO } from '@/program/model/start-point'
import { assign, expr, filesOf, main, move, node, point, setOutput, times, wait } from './build'
import { conveyorExamples } from './conveyor'
import { forceExamples } from './force'
import { handlingExamples } from './handling'
import { logicExamples, scriptExamples } from './logic'
import { mobileBaseExamples } from './mobile-base'
import { motionExamples } from './motion'
import { visionExamples } from './vision'

const ready = point('Ready', 0.45, 0, 0.4)
const abovePart = point('Above part', 0.45, 0.25, 0.3)
const atPart = point('At part', 0.45, 0.25, 0.15)
const abovePlace = point('Above place', 0.45, -0.25, 0.3)
const atPlace = point('At place', 0.45, -0.25, 0.15)

const grip = (isClosed: boolean) => [setOutput('DO00', isClosed), wait(0.3)]

const carry = [
  move(abovePart),
  move(atPart),
  ...grip(true),
  move(abovePart),
  move(abovePlace),
  move(atPlace),
  ...grip(false),
  move(abovePlace),
]

const programs = {
  '/pick-and-place.pro': [main(times(3, ...carry), move(ready))],
  '/ask-first.pro': [
    main(
      node('Popup', { message: 'Is the cell empty?' }),
      node('Assignment', {
        variable: 'parts',
        type: 'OPERATOR',
        inputMode: 'INPUT_INTEGER',
        operatorMessage: 'How many parts?',
      }),
      node(
        'Loop',
        { type: 'EXPRESSION', expression: expr('$parts > 0') },
        assign('parts', '$parts - 1'),
        ...carry,
      ),
    ),
  ],
  '/from-taught-point.pro': [
    node('Program', { startWaypoint: START_AUTO }, move(abovePart), move(abovePlace), move(ready)),
  ],
  ...handlingExamples,
  ...logicExamples,
  ...motionExamples,
  ...forceExamples,
  ...conveyorExamples,
  ...visionExamples,
  ...mobileBaseExamples,
}

/** A new box has these programs and scripts. */
export const exampleFiles = () => ({ ...filesOf(programs), ...scriptExamples })
