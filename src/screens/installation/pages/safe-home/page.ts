/*
 * Describes the Safe Home page, third under Safety and marked as listed by the host.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'SafeHome',
  section: 'Safety',
  place: 3,
  title: 'Safe Home',
  picture: 'home-position',
  isListedByHost: true,
  component: () => import('./SafeHome.vue'),
})
