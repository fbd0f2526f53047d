/*
 * Describes the grippers page for the installation screen; its component is loaded when first
 * needed.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Grippers',
  section: 'General',
  place: 17,
  title: 'Grippers',
  picture: 'gripper',
  isOffered: () => has.grippers,
  component: () => import('./Grippers.vue'),
})
