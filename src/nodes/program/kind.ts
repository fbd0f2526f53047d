/*
 * Describes the main program node, which stands at the top, takes steps and can't be moved,
 * copied, deleted or disabled. Its four sequence flags share one field definition, and a change of
 * the node's values goes on to the common code for sequences.
 */
import { bool, int32, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { START_AUTO } from '@/program/model/start-point'
import { followFlags } from '../common/sequences'

/** Without one the program may have its sequence all the same, which an added "no" would take away. */
const flag = bool(false, { staysAbsent: true })

export default kind({
  type: { tree: 'MainProgramNode', document: 'Program' },
  icon: 'program',
  fields: {
    addBeforeStartSequence: flag,
    addAfterPauseSequence: flag,
    addBeforeResumeSequence: flag,
    addAfterStopSequence: flag,
    loopForever: bool(false),
    hasStartFraction: bool(false),
    startFraction: int32(100), // %
    timeOptimal: bool(false),
    startWaypoint: text(START_AUTO),
  },
  place: {
    role: 'main',
    isTop: true,
    isBarrier: true,
    holds: 'steps',
    takesSteps: true,
    forbids: ['up', 'down', 'cut', 'copy', 'delete', 'disabled'],
  },
  title: (_, { t }) => t('node.Program'),
  // The whole set of changed values is passed on, not just the flags.
  afterChange: (draft, _, changed) => followFlags(draft, changed),
})
