import { kind } from '@/program/model/kind'

// Only older documents have it, and it is kept as it is.
export default kind({
  type: { tree: 'TrackNode', document: 'Record Track' },
  icon: 'track',
  skin: { document: 'RecordTrack' },
  fields: {},
})
