/*
 * Registers the Variables page under General and loads its component on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Variables',
  section: 'General',
  place: 7,
  title: 'Variables',
  picture: 'variable',
  component: () => import('./Variables.vue'),
})
