/*
 * Registers the drag damping page under General and loads its component on demand.
 */
import { state } from '@/store'
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'DragDamping',
  section: 'General',
  place: 10,
  title: 'DragDamping',
  picture: 'hand-guide',
  // Hidden when the box has general collision while its protocol is LEGACY.
  isOffered: () => !has.generalCollision || state.data.protocol !== 'LEGACY',
  isListedByHost: true,
  component: () => import('./DragDamping.vue'),
})
