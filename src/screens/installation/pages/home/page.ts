/*
 * Describes the home page, which takes place 1 in the General section.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Home',
  section: 'General',
  place: 1,
  title: 'node.Home',
  picture: 'home-position',
  isListedByHost: true,
  component: () => import('./Home.vue'),
})
