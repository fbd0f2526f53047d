/*
 * Declares the thread node: a name, which is also its title, and the flag that the script writer
 * passes to its repeat.
 */
import { named, newlyOn } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { SECTION } from '../common/places'

export default kind({
  type: { tree: 'ThreadNode', document: 'Thread' },
  icon: 'thread',
  tile: { tab: 'advanced', order: 1, label: 'Thread' },
  fields: { loopForever: newlyOn(), threadName: named('thread') },
  place: SECTION,
  title: (v) => v.threadName,
})
