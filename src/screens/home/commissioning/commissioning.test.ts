/*
 * Drives useNumbers and useTeachingMethod through their real request code, with just the dialogs,
 * the toast and fetch replaced. The stubbed fetch looks up `answers` by the last segment of the
 * URL and logs the call in `sent`, so a test sets its answers first, acts, and then reads what was
 * sent. Both tables are shared by the tests and set up again before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * vi.mock is moved above the imports, so the mocks it hands out must be hoisted as well.
 */
const { ask, tell } = vi.hoisted(() => ({ ask: vi.fn(), tell: vi.fn() }))
vi.mock('@/kit/ask', () => ({ ask, tell }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

type Answer = unknown | ((body: any) => unknown)
const answers: Record<string, Answer> = {}
const sent: [service: string, body: any][] = []
vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
  const service = new URL(url).pathname.split('/').at(-1)!
  const asked = body && JSON.parse(String(body))
  sent.push([service, asked])
  const answer = answers[service]
  // A function among the answers gets the request body, and it may return a promise to make the
  // answer late.
  const data = await (typeof answer === 'function' ? answer(asked) : answer)
  return new Response(JSON.stringify({ code: 200, data }))
})

/**
 * Imported here rather than at the top, so that the modules load when fetch is already stubbed.
 */
const { dispatch } = await import('@/store')
const { useNumbers } = await import('./use-numbers')
const { useTeachingMethod } = await import('@/shell/teaching/use-teaching-method')

beforeEach(() => {
  dispatch('ipConnect/backendIP', '127.0.22.9')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  Object.assign(answers, {
    // 1 means valid: VR1 and VB1 pass, X1 and X2 don't.
    verify: ({ number }: { number: string }) => (number.startsWith('V') ? 1 : 0),
    'control-box-integrated': false,
    save: { robotRes: true, controlBoxRes: true },
    'serial-number': [],
  })
  sent.length = 0
  ask.mockReset()
  tell.mockReset()
})

const lastTold = () => tell.mock.calls.at(-1)?.[0] as string

/** Both serial numbers are missing. What comes of each way through the steps? */
test.each([
  { what: 'two valid numbers', arm: 'VR1', box: 'VB1', recorded: ['VR1', 'VB1'] },
  { what: 'controls in the arm', arm: 'VR1', isIntegrated: true, recorded: ['VR1', ''] },
  { what: 'not valid, but wanted', arm: 'X1', box: 'X2', answer: 'yes', recorded: ['X1', 'X2'] },
  { what: 'not valid, and not wanted', arm: 'X1', answer: 'no' },
  { what: 'twice the same', arm: 'X1', box: 'X1', answer: 'yes' },
])('$what', async ({ arm, box, isIntegrated, answer, recorded }) => {
  // One answer serves both questions, the arm's and the control box's; cases with valid numbers
  // are never asked.
  ask.mockResolvedValue(answer)
  answers['control-box-integrated'] = isIntegrated
  const numbers = useNumbers({ arm: true, controlBox: true })

  // The blanks around the number must be gone from what is recorded.
  numbers.arm.enter(` ${arm} `)
  let goesOn = await numbers.leaveArm()
  if (box) {
    // The control box is still needed here, as it wasn't found to be built into the arm.
    expect(numbers.needed.value).toHaveLength(2)
    numbers.controlBox.enter(box)
    goesOn = await numbers.leaveControlBox()
  }
  // A case without `recorded` must stop at its last step: X1 with "no" at the arm, X1 twice at the
  // control box despite "yes".
  expect(goesOn).toBe(!!recorded)
  if (!recorded) return

  await numbers.record()
  const [robotNumber, controlBoxNumber] = recorded
  const bodies = sent.filter(([service]) => service === 'save').map(([, body]) => body)
  expect(bodies).toEqual([{ robotNumber, controlBoxNumber, techNumber: '' }])
  expect(numbers.isRecorded.value).toBe(true)
})

test('it is done with all needed numbers only, and the missing one is named', async () => {
  const numbers = useNumbers({ arm: true, controlBox: true })
  numbers.arm.enter('VR1')
  numbers.controlBox.enter('VB1')
  answers.save = { robotRes: true, controlBoxRes: false }
  await numbers.record()
  expect(numbers.isRecorded.value).toBe(false)
  // The message names what failed, so the arm's number, which was saved, must not be in it.
  expect(lastTold()).toContain('Control-Box: VB1')
  expect(lastTold()).not.toContain('VR1')
})

test('each number has a result of its own, the one of its latest text', async () => {
  const { arm, controlBox } = useNumbers({ arm: true, controlBox: true })
  // The answer for VR1 is "valid" but comes after 20 ms, when X1 has long replaced that text.
  const late = new Promise((resolve) => setTimeout(resolve, 20, 1))
  answers.verify = ({ number }: { number: string }) => (number === 'VR1' ? late : 0)
  arm.enter('VR1')
  arm.enter('X1')
  controlBox.enter('X2')
  // A blank text is refused and leaves X1 in place.
  expect(arm.enter('  ')).toBe(false)
  expect(await arm.isValid()).toBe(false)
  await late
  // One more turn of the timers lets the late answer pass through fetch and verify before the
  // result is looked at.
  await new Promise((resolve) => setTimeout(resolve))
  expect([arm.number.text, arm.number.isValid]).toEqual(['X1', false])
})

test.each([
  { what: 'a choice that was shown', isShown: true, now: 'korvane', written: ['vistrel'] },
  { what: 'the same as now', isShown: true, now: 'vistrel', written: [] },
  { what: 'a choice that nobody saw', isShown: false, now: 'korvane', written: [] },
])('teach pendant: $what', async ({ isShown, now, written }) => {
  answers['primary-hmi-settings'] = { allowed: ['korvane', 'vistrel'], default: 'vistrel' }
  answers['primary-hmi'] = now
  const { read, apply } = useTeachingMethod(() => isShown)
  await read()
  // apply tells whether it wrote: true for korvane to vistrel, false where nothing was sent.
  expect(await apply()).toBe(written.length > 0)
  const types = sent
    .filter(([service]) => service === 'set-primary-hmi')
    .map(([, { type }]) => type)
  expect(types).toEqual(written)
})
