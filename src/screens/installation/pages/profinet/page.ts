/*
 * Describes the Profinet page at place 2 of Fieldbus, offered only with `has.profinet`.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Profinet',
  section: 'Fieldbus',
  place: 2,
  title: 'Profinet',
  picture: 'network',
  isOffered: () => has.profinet,
  component: () => import('./Profinet.vue'),
})
