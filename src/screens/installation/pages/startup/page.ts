/*
 * Describes the Startup page, third under General, whose view loads on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Startup',
  section: 'General',
  place: 3,
  title: 'Startup',
  picture: 'power',
  component: () => import('./Startup.vue'),
})
