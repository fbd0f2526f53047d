import { inBox } from '@box/kinds'
import recordTrack from './kind'

export default inBox(recordTrack, {
  script: (v, lua) => lua.call('playTrack', v.filePath, v.interval / 1000),
})
