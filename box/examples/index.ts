import { inverseKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { nameToken, tokensOf } from '@/shared/program/expression'
import type { Waypoint } from '@/shared/wire/programs'
import { armConfiguration } from '../controller/arm-configuration'
import { move, program, step } from './step'

const { q_home } = armConfiguration.Geometry

/** The tool points straight down. Lengths in m. */
const waypoint = (name: string, x: number, y: number, z: number): Waypoint => {
  const pose = [x, y, z, Math.PI, 0, 0]
  const [position] = inverseKinematics(q_home, pose)
  return { name, position, pose, tcpOffset: NO_OFFSET }
}

const ready = waypoint('Ready', 0.45, 0, 0.4)
const abovePart = waypoint('Above part', 0.45, 0.25, 0.3)
const atPart = waypoint('At part', 0.45, 0.25, 0.15)
const abovePlace = waypoint('Above place', 0.45, -0.25, 0.3)
const atPlace = waypoint('At place', 0.45, -0.25, 0.15)

const grip = (isClosed: boolean) =>
  step(
    'Set',
    isClosed ? 'Close gripper' : 'Open gripper',
    { String_type: 'DIGITAL_OUTPUT', Io_io: 'DO00', Bool_boolValue: isClosed },
    `setDigitalOutput(0, ${isClosed})`,
  )
const wait = (seconds: number) =>
  step(
    'Wait',
    `Wait: ${seconds}s`,
    { String_type: 'TIME', Float64_waitTime: seconds },
    `sleep(${seconds})`,
  )

/** Each node is in one place only. */
const carry = () => [
  move(abovePart),
  move(atPart),
  grip(true),
  wait(0.3),
  move(abovePart),
  move(abovePlace),
  move(atPlace),
  grip(false),
  wait(0.3),
  move(abovePlace),
]

const places = [ready, abovePart, atPart, abovePlace, atPlace]

const examples = [
  program('pick-and-place', '#IGNORE', places, [
    step(
      'Loop',
      'Loop: 3 times',
      { String_type: 'COUNTER', Int32_loopCount: 3, Variable_variable: 'Loop_1' },
      'for round = 1, 3 do',
      carry(),
      'end',
    ),
    move(ready),
  ]),
  program('ask-first', '#IGNORE', places, [
    step(
      'Popup',
      'Popup: Message',
      { String_type: 'MESSAGE', String_message: 'Is the cell empty?' },
      'popup("Message", "Is the cell empty?")',
    ),
    step(
      'Assignment',
      'parts := Operator',
      {
        Variable_variable: 'parts',
        String_type: 'OPERATOR',
        String_inputMode: 'INPUT_INTEGER',
        String_operatorMessage: 'How many parts?',
      },
      'parts = askInteger("How many parts?")',
    ),
    step(
      'Loop',
      'Loop: parts > 0',
      {
        String_type: 'EXPRESSION',
        Variable_variable: 'Loop_1',
        Expression_expression: [nameToken('Variable', 'parts'), ...tokensOf(' > 0')],
      },
      'while parts > 0 do\n  parts = parts - 1',
      carry(),
      'end',
    ),
  ]),
  program('from-taught-point', 'Auto', places, [move(abovePart), move(abovePlace), move(ready)]),
]

/** A new box has these programs. */
export const exampleFiles = () =>
  Object.fromEntries(examples.map(({ file, content }) => [file, JSON.stringify(content, null, 2)]))
