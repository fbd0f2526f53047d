/*
 * Writes a line-following node as one `followLine` call, with the middle stations first and the
 * target last in `stations`.
 */
import { inBox } from '@box/kinds'
import type { Trip } from '@box/subjects/base-tasks/trips'
import lineFollowing from './kind'
import { stopsOf } from './route'

export default inBox(lineFollowing, {
  script: (v, lua) =>
    lua.call('followLine', {
      stations: stopsOf(v),
      speed: v.speed,
      turnSpeed: v.wspeed,
      isBackward: v.direction === 'backward',
      turnsAtEnd: v.goal_end_rotate,
    } satisfies Trip),
})
