/*
 * Runs generated scripts on a box in this process and checks what they leave behind: variables,
 * messages and labels. The tests share one box, powered up once and brought back to Stopped before
 * each of them. Plans reach it in two ways: opened as the box's own tree, or sent as a document
 * whose script is generated first and then started.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { labelAbove, labelOfLine, readFailure } from '@/program/script-error'
import { nameToken } from '@/shared/program/expression'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import {
  answerProgram,
  assign,
  expr,
  main,
  move,
  node,
  openProgram,
  point,
  programOf,
  reaches,
  runProgram,
  startProgram,
  times,
  variablesOf,
  wait,
  type Plan,
} from '@test/helpers/programs'
import { startBox, type Box } from '../box'

let box: Box
const call = (method: string, path: string, data?: unknown) =>
  clientOf(box).call(method, path, data)

beforeAll(async () => {
  box = await startBox({ address: await freeAddress(), pace: 100 })
  await powerUp(box)
})
afterAll(() => box.stop())
beforeEach(async () => {
  box.program.abort()
  await reaches(box, 'Stopped')
})

const suppressed = (plan: Plan): Plan => ({ ...plan, flags: { disabled: true } })
const when = (type: string, text: string, ...steps: Plan[]) =>
  node(type, { expression: expr(text) }, ...steps)
const begin = node('InitVariables', { trail: expr('""') })
/**
 * Each note appends to `trail`, so its final text tells which nodes ran and in what order; `begin`
 * has to set it first.
 */
const note = (text: string) => assign('trail', `$trail .. ${text}`)

/** As a page that holds the document does. */
async function runDocument(plans: Plan[], lineNo?: number) {
  const data = programOf(...plans)
  const { data: script } = await call('POST', '/api/program/generate', {
    fileName: '',
    data,
    lineNo,
  })
  box.program.start(script)
  await reaches(box, 'Stopped')
  return variablesOf(box)
}

/** The node that the error dialog would name. */
function failedNode(error = box.reports.unheardError!) {
  // The error holds a row of the script, and the nearest label above that row tells the node.
  const { row, message } = readFailure(error)
  return [labelAbove(box.program.script, row!)?.title, message]
}

test('chains, cases, loops and calls take the ways that their nodes say', async () => {
  // Disabled nodes must not break the chain around them. The ElseIf behind the Else is tested on
  // its own, so the values 2 and 3 note both "c" and "d".
  const chain = [
    when('If', '$Loop_1 == 0', note('"a"')),
    suppressed(when('ElseIf', 'true', note('"!"'))),
    when('ElseIf', '$Loop_1 ≤ 1', note('"b"'), node('Break', { keywordType: 1 })),
    node('Else', {}, note('"c"')),
    suppressed(when('If', 'true', note('"!"'))),
    when('ElseIf', '$Loop_1 ≥ 2', note('"d"')),
  ]
  // The default stands first and still takes only values without a case. Of the two cases for 2
  // the first wins.
  const cases = when(
    'Switch',
    '$Loop_1',
    node('DefaultCase', {}, note('"e"')),
    node('Case', { caseNumber: 2 }, node('Call', { subprog: 'sub "1"' })),
    node('Case', { caseNumber: 2 }, note('"!"')),
    node('Case', { caseNumber: 3 }, node('Break')),
  )
  const variables = await runProgram(
    box,
    begin,
    main(
      node(
        'Loop',
        { variable: 'Loop_1' },
        ...chain,
        node('Script', { expression: expr('local x') }),
        cases,
        note('" "'),
      ),
      times(0, note('"!"')),
      node('Halt'),
      note('"!"'),
    ),
    node(
      'SubProgram',
      { subProg: 'sub "1"' },
      times(2, note('"f"'), node('Continue'), note('"!"')),
    ),
  )
  // Round 0 adds "ae ", round 1 "b", since its Break goes on with the next round, round 2 "cdff ",
  // and round 3 "cd" before its Break leaves the loop. A "!" would show a step that must not run.
  expect(variables).toMatchObject({ trail: 'ae bcdff cd', Loop_1: 3 })
})

test('texts and names are never code', async () => {
  // Holds what could end a quoted text or pass for the script's own parts: a quote with a bracket,
  // a line break, a `setLabel` call and the marker of embedded code.
  const text = '"); sleep(99) --\r\n\\ setLabel(4, "x") --subscript context start'
  const names = ['a b', 'a_b', 'end', 'sleep', '_switched', '计数', text]
  const { titles, ended } = startProgram(
    box,
    main(
      node('Folder', { folder_name: text }, node('Comment', { content: text })),
      node('Popup', { message: text }),
      ...names.map((name, place) => assign(name, `${place}`)),
      node('Assignment', { variable: 'copy', expression: [nameToken('Variable', 'sleep')] }),
      wait(0.01),
    ),
  )
  expect(await answerProgram(box, true)).toBe(text)
  // Each variable holds its own index, so two names that shared one, such as "a b" and "a_b",
  // would show. `copy` gets 3, the index of "sleep".
  expect(await ended).toEqual({ ...Object.fromEntries(names.map((name, i) => [name, i])), copy: 3 })

  const { script } = box.program
  const title = text.replace('\r\n', '\\n')
  expect(titles.slice(2, 4)).toEqual([title, `'${title}'`])
  expect(labelOfLine(script, 3)?.title).toBe(title)
  // The one match is the script's own label; a second would come from the text.
  expect(script.match(/setLabel\(4,/g)).toHaveLength(1)
  expect(script).not.toContain('--subscript')
})

test.each<[string, Plan[], string]>([
  ['Wait', [node('Wait')], 'This node is incomplete: Wait'],
  ['Empty', [node('Folder')], 'This node is incomplete: Empty'],
  ['x:=1) halt(', [assign('x', '1) halt(')], 'This node is incomplete'],
  ['Break', [node('Break')], 'This node is incomplete'],
  ['Else', [node('Else', {}, wait(0))], 'This node is incomplete'],
  [
    'ElseIf y > 1',
    [when('If', 'false', wait(0)), when('ElseIf', 'y > 1', wait(0))],
    'attempt to compare',
  ],
  [
    'Wait: DI99',
    [node('Wait', { type: 'EXPRESSION_INPUT', expression: expr('@DI99') })],
    'no signal DI99',
  ],
])('a run of a document fails at its node: %s', async (title, steps, text) => {
  // A document with an incomplete node is still generated and started; the run then fails at that
  // node.
  await runDocument([main(...steps)])
  expect(failedNode()).toEqual([title, expect.stringContaining(text)])
})

test('a tree that is incomplete, or lacks a script file, is not started', async () => {
  const execute = (...steps: Plan[]) => {
    // Unlike a document, an opened tree is checked before it starts, so the state stays Stopped.
    // Disabled nodes are exempt, hence the success of the last call.
    openProgram(box, main(...steps))
    return call('POST', '/api/program-v2/execute-script', {})
  }
  expect(await execute(node('Wait'))).toMatchObject({ code: 5301 })
  const lost = node('Script', { use_file: true, file_path: '/lost.lua' })
  expect(await execute(lost)).toMatchObject({ message: '/lost.lua does not exist' })
  expect(box.program.state).toBe('Stopped')
  expect(await execute(suppressed(node('Wait')), suppressed(lost))).toMatchObject({ data: true })
})

test('a document runs from a chosen line, and whole in later rounds', async () => {
  const steps = [note('"!"'), times(2, note('"a"'), note('"b"')), note('"c"')]
  // The run enters the loop at the note of "b", its second round is whole, and "c" follows:
  // "babc".
  expect(await runDocument([begin, main(...steps)], 6)).toMatchObject({ trail: 'babc' })
})

test('a start value is set first, and a kept one outlasts its run', async () => {
  const start = node('InitVariables', { runs: expr('10'), _keep_runs: true, fresh: expr('$runs') })
  const first = await runProgram(
    box,
    start,
    main(assign('runs', '$runs + 1'), assign('fresh', '$fresh * 2')),
  )
  // The second run keeps `runs` at 11 and raises it to 12, while `fresh` is set anew from it: 10 *
  // 2 = 20, then 11 * 2 = 22.
  expect([first, await runProgram(box)]).toEqual([
    { runs: 11, fresh: 20 },
    { runs: 12, fresh: 22 },
  ])
})

test('a run starts at the first point that it moves to, or at the chosen one', async () => {
  const [a, b, c] = [0.1, 0.2, 0.3].map((y, place) => point('abc'[place], 0.45, y, 0.3))
  const startOf = async (startWaypoint: string) => {
    const steps = [suppressed(move(a)), node('Call', { subprog: 'sub' }), move(c)]
    const plans = [
      node('Program', { startWaypoint }, ...steps),
      node('SubProgram', { subProg: 'sub' }, move(b)),
    ]
    openProgram(box, ...plans)
    const ofTree = await call('GET', '/api/program-v2/start-waypoint')
    const request = { fileName: '', data: programOf(...plans), lineNo: 0 }
    const ofDocument = await call('POST', '/api/program/first-waypoint', request)
    return [ofTree.data.jointPosition, ofDocument.data?.title]
  }
  // The move to a is disabled and the Call comes before c, so the first point reached is b.
  // Choosing c overrides that, choosing the disabled a falls back to b, and "#IGNORE" yields no
  // point.
  expect(await startOf('Auto')).toEqual([b.position, 'b'])
  expect(await startOf('7:c')).toEqual([c.position, 'c'])
  expect(await startOf('4:a')).toEqual([b.position, 'b'])
  expect(await startOf('#IGNORE')).toEqual([undefined, undefined])
})

test('an expression is valid when it is one, and the box has its names', async () => {
  openProgram(box, main(assign('count', '1')))
  const judge = async (text: string) =>
    (await call('POST', '/api/program/expression-validation', { data: expr(text) })).data
  const verdicts = await Promise.all(
    ['$count ≥ 1 xor @DI00', '$count 1', '$lost', '@lost'].map(judge),
  )
  // The zeros are for two values without an operator, an unknown variable and an unknown signal.
  expect(verdicts).toEqual([1, 0, 0, 0])
})
