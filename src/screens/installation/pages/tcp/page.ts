/*
 * Describes the TCP page, fourth under General and listed by the host.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'TCP',
  section: 'General',
  place: 4,
  title: 'menu.TCP',
  picture: 'tool',
  isListedByHost: true,
  component: () => import('./Tcp.vue'),
})
