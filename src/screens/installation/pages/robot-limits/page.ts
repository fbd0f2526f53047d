/*
 * Describes the Robot Limits page, fourth under Safety, whose view loads on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'RobotLimits',
  section: 'Safety',
  place: 4,
  title: 'Robot Limits',
  picture: 'robot-arm',
  component: () => import('./RobotLimits.vue'),
})
