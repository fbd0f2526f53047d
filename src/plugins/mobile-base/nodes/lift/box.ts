/*
 * Scripts the lift in metres: 100 mm/s becomes 0.1.
 */
import { inBox } from '@box/kinds'
import lift from './kind'

export default inBox(lift, {
  script: ({ height, speed }, lua) => lua.call('liftColumn', height / 1000, speed / 1000),
})
