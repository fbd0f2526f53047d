/*
 * Describes the lamp page, offered only where the robot's data reports an LED in its base.
 */
import { state } from '@/store'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'PilotLamp',
  section: 'General',
  place: 11,
  title: 'Pilot Lamp',
  picture: 'lamp',
  isOffered: () => state.data.uniqueFunction.hasBaseLedIntergated,
  component: () => import('./PilotLamp.vue'),
})
