import { kind } from '@/program/model/kind'

// No tile makes one: it is met in documents that were written elsewhere.
export default kind({
  type: { tree: 'VisualPickNode', document: 'VisualPickNode' },
  icon: 'visualLocalization',
  explanation: 'Finds a marker with the camera, and picks in its coordinate system.',
  fields: {},
  place: { holds: 'steps' },
  title: (_, { t }) => t('vision.Visual Pick'),
})
