/*
 * Registers the EtherNet/IP page under Fieldbus, offered when `has.etherNetIp` is set.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'EtherNetIp',
  section: 'Fieldbus',
  place: 3,
  title: 'EtherNet/IP',
  picture: 'network',
  isOffered: () => has.etherNetIp,
  component: () => import('./EtherNetIp.vue'),
})
