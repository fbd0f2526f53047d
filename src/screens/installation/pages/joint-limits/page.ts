/*
 * Describes the Joint Limits page, whose component is loaded on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'JointLimits',
  section: 'Safety',
  place: 2,
  title: 'Joint Limits',
  picture: 'joint',
  component: () => import('./JointLimits.vue'),
})
