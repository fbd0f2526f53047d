/*
 * Registers the external axis page under General, offered when `has.externalAxes` is set.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ExternalAxis',
  section: 'General',
  place: 18,
  title: 'External Axis',
  picture: 'rail',
  isOffered: () => has.externalAxes,
  component: () => import('./ExternalAxis.vue'),
})
