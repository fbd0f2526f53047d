/*
 * Registers the camera page, offered while `has.cameras` holds, with its component loaded on
 * demand.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Camera',
  section: 'General',
  place: 15,
  title: 'Camera',
  picture: 'camera',
  isOffered: () => has.cameras,
  component: () => import('./Cameras.vue'),
})
