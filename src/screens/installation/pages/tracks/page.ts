/*
 * Describes the page of recorded tracks; its component is imported on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Record',
  section: 'General',
  place: 8,
  title: 'menu.Record',
  picture: 'path',
  component: () => import('./Tracks.vue'),
})
