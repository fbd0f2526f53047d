/*
 * Describes the Collision page, sixth under Safety.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Collision',
  section: 'Safety',
  place: 6,
  title: 'Collision',
  picture: 'force',
  // A function, so the store is asked at the time of the call and not at import.
  isOffered: () => !has.generalCollision,
  component: () => import('./SafetyCollision.vue'),
})
