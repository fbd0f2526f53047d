/*
 * Registers the Coordinate page under General, without a condition for offering it.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Coordinate',
  section: 'General',
  place: 9,
  title: 'Coordinate',
  picture: 'frame',
  component: () => import('./Features.vue'),
})
