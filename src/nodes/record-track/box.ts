/*
 * Plays the chosen track and gives its samples; an interval of 100 ms becomes 0.1 s.
 */
import { inBox } from '@box/kinds'
import { samplesOf } from '@box/subjects/tracks'
import recordTrack from './kind'

export default inBox(recordTrack, {
  script: (v, lua) => lua.call('playTrack', v.filePath, v.interval / 1000),
  samples: (v, box) => samplesOf(box, v.filePath),
})
