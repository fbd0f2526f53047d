/*
 * Describes the I/O Setup page and loads its component on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'IOSetup',
  section: 'General',
  place: 2,
  title: 'I/O Setup',
  picture: 'io',
  component: () => import('./IoSetup.vue'),
})
