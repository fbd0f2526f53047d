/*
 * Describes the track node, which needs a file and keeps two flags that follow from whether one is
 * chosen.
 */
import { bool, int32, nameOf } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { valuesOf } from '@/program/model/values'

export default kind({
  type: { tree: 'RecordTrackNode', document: 'RecordTrack' },
  icon: 'track',
  tile: { tab: 'templates', order: 3, label: 'Track Playback ' },
  fields: {
    condition: bool(false), // a file is chosen
    filePath: nameOf('track'),
    istitle: bool(true), // none is
    interval: int32(100), // ms
  },
  title: ({ filePath }, { t }) => `${t('Track Playback')}:${filePath || t('< File name >')}`,
  needs: () => ['filePath'],
  afterChange(draft, { id, node }) {
    // Both flags come from the path after the change, so they stay opposite, also when the file is
    // cleared.
    const isChosen = !!valuesOf(node).filePath
    draft.store(id, { condition: isChosen, istitle: !isChosen })
  },
})
