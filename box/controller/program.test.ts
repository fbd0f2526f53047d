/*
 * Runs small scripts on a whole booted robot and checks what comes of them: state, line,
 * variables, registers and reported messages. Each test gets a fresh robot with its arm running,
 * as Program.start refuses while the arm's power has a refusal. Program's calls set a new state
 * before they return, but the arm and the script follow later, so the tests wait for a state or an
 * event.
 */
import { once } from 'node:events'
import { beforeEach, expect, test } from 'vitest'
import { until } from '@test/helpers/programs'
import { bootRobot } from './robot'

const PACE = 20

let robot: ReturnType<typeof bootRobot>

beforeEach(async () => {
  robot = bootRobot(PACE)
  robot.arm.power.on()
  await until(() => robot.arm.power.mode === 'Idle')
  robot.arm.power.start()
  await until(() => robot.arm.power.mode === 'Running')
})

const reaches = (state: string) => until(() => robot.program.state === state)

test('a program is paused on its way, goes on, steps from node to node and is aborted', async () => {
  const { arm, program } = robot
  const start = arm.joints[0]
  const far = arm.joints.with(0, start + 2)
  // The template joins the array with commas, so inside the braces it reads as a Lua table.
  program.start(`
    setLabel(1, "There")
    moveJoint({${far}}, 2, 0.2)
    setLabel(2, "Back")
    count = 1
    setLabel(3, "Wait")
    while true do count = count + 1 end
  `)
  // Only 0.2 of a way of 2 is gone, so the pause falls within the move.
  await until(() => arm.joints[0] > start + 0.2)
  expect(program.line).toBe(1)
  program.pause()
  await reaches('Paused')
  expect(program.pausedAt).toEqual(arm.joints)
  expect(arm.joints[0]).toBeLessThan(start + 2)

  await arm.moveJoint(arm.joints.with(1, -0.2), 5, 1) // by hand, meanwhile
  await arm.motion.ended
  expect(program.state).toBe('Paused')

  // step() sets Stepping at once, so the wait can't be met by the old pause. Joint 1 was moved to
  // -0.2 by hand, yet the interrupted move must still end at `far`.
  program.step()
  await reaches('Paused')
  expect(arm.joints).toEqual(far)
  expect(program.line).toBe(2)
  program.step()
  await until(() => program.line === 3 && program.state === 'Paused')

  program.resume()
  await until(() => Number(program.variables.get('count')?.value) > 1)
  expect(program.start('')).toBeLessThan(0)
  program.abort()
  await reaches('Stopped')
  expect(program.line).toBe(-1)
})

test('a program asks the operator, and ends when he stops it', async () => {
  const { program, registers, reports } = robot
  const message = async () => {
    // `once` gives the event's arguments as an array. Other codes, such as 13 and 14 from
    // Progress, are passed over.
    for (;;) {
      const heard = await once(reports, 'message')
      if (heard[0].code === 1) return heard
    }
  }
  const question = message()
  program.start(`
    count = askInteger("How many?")
    popup("Ready", "Place " .. count .. " parts", "WARNING")
    setDigitalOutput(1, true)
  `)
  expect((await question)[0].args).toEqual(['Operator', 'How many?', '3'])
  const popup = message()
  registers.set('_operator_value', 4)
  expect((await popup)[0]).toMatchObject({
    code: 1,
    level: 'WARNING',
    args: ['Ready', 'Place 4 parts', '0'],
  })
  // This ends the run within the popup, so the output after it stays off.
  registers.set('_popup_continue_or_stop', false)
  await reaches('Stopped')
  expect(program.variables.get('count')).toEqual({ name: 'count', type: 'number', value: 4 })
  expect(robot.io.read('standard', 'output', 1)).toBe(false)
})

test.each([
  [
    'a mistake',
    'local x = nil\nx.y = 1',
    '[string "user_program"]:2: attempt to index a nil value',
  ],
  ['a function as a value', '\npopup(print)', '"]:2: popup takes only plain values'],
  ['bad grammar', 'if if', '[string "user_program"]:1: unexpected symbol'],
  [
    'a refused order',
    '\n\nmoveJoint({9, 0, 0, 0, 0, 0})',
    '[string "user_program"]:3: Input position',
  ],
])('%s is reported with its line', async (_, script, text) => {
  const error = once(robot.reports, 'ProgramScriptErrorTopic')
  robot.program.start(script)
  expect((await error)[0].data).toContain(text)
  // No wait is needed: end() becomes Stopped before it tells the error.
  expect(robot.program.state).toBe('Stopped')
})

test('a script finds nothing that reaches processes, environment or files', async () => {
  // A missing name gives nil and adds nothing. os.time, tried last, is there, which shows that the
  // loop came to its end.
  robot.program.start(`
    found = ""
    for _, way in ipairs { "io", "debug", "package", "require", "dofile", "loadfile", "os.execute",
      "os.getenv", "os.remove", "os.rename", "os.tmpname", "os.exit", "load(string.dump(load('')))", "os.time" } do
      if load("return " .. way)() then found = found .. way end
    end
  `)
  await reaches('Stopped')
  expect(robot.program.variables.get('found')?.value).toBe('os.time')
})

test('a program needs a running arm, and ends with its power', async () => {
  const { arm, program } = robot
  program.start('while true do end')
  arm.power.pressEmergencyStop()
  await reaches('Stopped')
  // The state is Stopped again, so this refusal comes from the arm's power.
  expect(program.start('')).toBeLessThan(0)
})
