/*
 * Describes the Three Position page, fifth under Safety.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ThreePosition',
  section: 'Safety',
  place: 5,
  title: 'Three Position',
  picture: 'teach-pendant',
  // The page is on offer only where the store reports a three-position button.
  isOffered: () => has.threePosition,
  component: () => import('./ThreePosition.vue'),
})
