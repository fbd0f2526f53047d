import { bool, int32, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { START_AUTO } from '@/program/model/start-point'
import { followFlags } from '../common/sequences'

export default kind({
  type: { tree: 'MainProgramNode', document: 'Program' },
  icon: 'program',
  fields: {
    addBeforeStartSequence: bool(false),
    addAfterPauseSequence: bool(false),
    addBeforeResumeSequence: bool(false),
    addAfterStopSequence: bool(false),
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
  afterChange: (draft, _, changed) => followFlags(draft, changed),
})
