/*
 * Checks the speed control against a fake robot: the steps of the buttons, the drag of the knob,
 * how often orders go out, and which speed is shown meanwhile.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dispatch } from '@/store'
import { dragSpeed, setSpeed, speedAfterDrag, speed, stepDown, stepUp } from './speed'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

// A step up from 37 lands on the next ten, 40; a step down from 10 or 5 ends at 1, never 0.
test.each([
  [stepUp, 95, 100],
  [stepUp, 37, 40],
  [stepUp, 40, 50],
  [stepDown, 37, 30],
  [stepDown, 30, 20],
  [stepDown, 10, 1],
  [stepDown, 5, 1],
])('%o from %i gives %i', (change, from, to) => expect(change(from, 10)).toBe(to))

test('the knob goes as far as the finger, and stays where it was only touched', () => {
  // From 1 to 100 are 99 steps: half of them, 49.5, taken from 100 leaves 50.5, rounded to 51.
  expect(speedAfterDrag(100, -0.5)).toBe(51)
  expect([speedAfterDrag(50, -2), speedAfterDrag(50, 2)]).toEqual([1, 100])
  for (let percent = 1; percent <= 100; percent++) expect(speedAfterDrag(percent, 0)).toBe(percent)
})

beforeEach(() => {
  vi.useFakeTimers()
  robot.calls = []
  robot.answer = { setSpeedFraction: 0 }
})

test('a moving finger sends the speed now and then, and its last one for certain', async () => {
  for (let moved = 0; moved < 20; moved++) {
    dragSpeed(100 - moved)
    await vi.advanceTimersByTimeAsync(50)
  }
  // Twenty moves within one second make only three orders.
  expect(robot.calls.length).toBe(3)
  void setSpeed(51)
  await vi.advanceTimersByTimeAsync(400)
  expect(robot.calls.length).toBe(4)
  expect(robot.calls.at(-1)).toContain('setSpeedFraction(0.51)')
})

test('an order is shown until the controller reports its speed, unless it was refused', async () => {
  dispatch('data/target_speed_fraction', 80)
  void setSpeed(30)
  await vi.advanceTimersByTimeAsync(100)
  expect(speed.value).toBe(30)
  await vi.advanceTimersByTimeAsync(2000)
  expect(speed.value).toBe(80)

  // A code other than 0 is a refusal, so 80 is back after 100 ms already.
  robot.answer = { setSpeedFraction: -1 }
  void setSpeed(30)
  await vi.advanceTimersByTimeAsync(100)
  expect(speed.value).toBe(80)
})
