/*
 * Builds the programs about branches, loops, threads, events and scripts, and the script files
 * beside them. The parts are tied by name: a call finds its subprogram, a Script node its file by
 * path, and the popup of the batch shows a variable that the script has set. A renamed part has to
 * be renamed at both ends.
 */
import { GENERATED, READ_ONLY } from '../backend/scripts'
import { assign, expr, main, move, node, point, setOutput, times, wait, waitFor } from './build'
import type { Plan } from './build'

/**
 * The two points differ just in y, by 400 mm, and serve all three programs here.
 */
const left = point('Left', 0.45, 0.2, 0.3)
const right = point('Right', 0.45, -0.2, 0.3)

/**
 * An ElseIf or Else follows its If as a sibling, not as a child, so the order of the steps decides
 * what belongs together. In the batch, a round in which neither DI01 nor DI00 is on reaches the
 * Else and adds one to `good`.
 */
const branch = (type: 'If' | 'ElseIf', text: string, ...steps: Plan[]) =>
  node(type, { expression: expr(text) }, ...steps)
/**
 * The name must equal the `subProg` of a SubProgram at the top level. In the countdown an answer
 * of 2 leaves the remainder 0 and calls "Go_left"; then 1 leaves 1 and falls to the default,
 * "Go_right"; at 0 the loop ends.
 */
const call = (subprog: string) => node('Call', { subprog })

/** A lamp blinks while the arm goes to and fro as often as the operator says. */
const countDown = [
  main(
    node('Assignment', {
      variable: 'count',
      type: 'OPERATOR',
      inputMode: 'INPUT_INTEGER',
      operatorMessage: 'How many moves?',
    }),
    node(
      'Loop',
      { type: 'EXPRESSION', expression: expr('$count ≥ 1') },
      node(
        'Switch',
        { expression: expr('$count % 2') },
        node('Case', { caseNumber: 0 }, call('Go_left')),
        node('DefaultCase', {}, call('Go_right')),
      ),
      assign('count', '$count - 1'),
    ),
  ),
  node('SubProgram', { subProg: 'Go_left' }, move(left)),
  node('SubProgram', { subProg: 'Go_right' }, move(right)),
  node('Thread', {}, setOutput('DO01', true), wait(0.25), setOutput('DO01', false), wait(0.25)),
]

/** DO02 is on while it runs. DI00 marks a bad part, and DI01 ends the batch. */
const batch = [
  node('InitVariables', { runs: expr('0'), _keep_runs: true, good: expr('0') }),
  node('BeforeStart', {}, setOutput('DO02', true), assign('runs', '$runs + 1')),
  node('AfterPause', {}, setOutput('DO02', false)),
  node('BeforeResume', {}, setOutput('DO02', true)),
  node('AfterStop', {}, setOutput('DO02', false)),
  main(
    node('Comment', { content: 'Three parts, unless DI01 ends the batch' }),
    node('Timer', { timer: 'Batch_time', type: 0 }),
    node(
      'Folder',
      { folder_name: 'Prepare' },
      node('SetPayload', { payload: 'Gripper' }),
      node('Set', { type: 'ANALOG_OUTPUT_VOLTAGE', io: 'AO00', aoValue: 5 }),
      waitFor('DI02', false, 2),
    ),
    times(
      3,
      branch('If', '@DI01', node('Break')),
      branch('ElseIf', '@DI00', node('Break', { keywordType: 1 })),
      node('Else', {}, assign('good', '$good + 1')),
      move(left),
      move(right),
      node('Set', { type: 'SINGLE_DIGITAL_PULSE', io: 'DO03', pulseLevel: true }),
    ),
    node('Timer', { timer: 'Batch_time', type: 1 }),
    node('Script', { use_file: true, file_path: '/logic/summary.lua' }),
    node('Script', { expression: expr('setOutput("AO00", 0)') }),
    node('Popup', { useVariable: true, variable: 'summary' }),
    branch('If', '$good == 0', node('Halt')),
    assign('summary', '""'),
  ),
  node(
    'Event',
    { expressionValue: 'DI00' },
    node('Popup', { type: 'WARNING', message: 'A bad part' }),
  ),
]

/** Between them they use every kind of logic node. */
export const logicExamples = {
  '/logic/count-down.pro': countDown,
  '/logic/batch.pro': batch,
  '/logic/greeting.pro': [
    node('BeforeStart', {}, setOutput('DO00', false)),
    main(move(left), wait(0.5), move(right)),
  ],
}

/**
 * The batch runs "summary.lua" by this path after its second Timer node, so `Batch_time` and
 * `good` are set by then. Three good parts in 12.34 s would read "3 good parts in 12.3 s". The
 * other two begin with the marks that the box's script code exports, so their first lines must
 * stay first.
 */
export const scriptExamples = {
  '/logic/summary.lua': `-- What the batch has made, for the operator.
summary = string.format("%d good parts in %.1f s", good, Batch_time)
`,
  '/logic/lamps-off.lua': `${READ_ONLY}
setOutput("DO01", false)
setOutput("DO02", false)
`,
  '/logic/greeting.lua': `${GENERATED}: greeting.pro
setLabel(3, "Set DO00=Off")
setOutput("DO00", false)
`,
}
