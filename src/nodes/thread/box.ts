/*
 * Writes a thread as a function handed to `startThread`, with the label ahead of the part that
 * `loopForever` repeats.
 */
import { inBox } from '@box/kinds'
import thread from './kind'

export default inBox(thread, {
  stage: 'threads',
  isLabelInside: true,
  script(v, lua) {
    const body = () => {
      lua.label()
      lua.repeat(v.loopForever, lua.children)
    }
    lua.routine('startThread(function()', body, 'end)')
  },
})
