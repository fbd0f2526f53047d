/*
 * Registers the ICM page under Fieldbus, offered when `has.icmGateway` is set.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ICMGateway',
  section: 'Fieldbus',
  place: 4,
  title: 'ICM',
  picture: 'control-box',
  isOffered: () => has.icmGateway,
  component: () => import('./Gateway.vue'),
})
