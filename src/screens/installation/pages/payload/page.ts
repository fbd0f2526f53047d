/*
 * Describes the payload page at place 5 of General, its component imported on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Payload',
  section: 'General',
  place: 5,
  title: 'Payload ',
  picture: 'payload',
  isListedByHost: true,
  component: () => import('./Payload.vue'),
})
