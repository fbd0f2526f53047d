import { state } from '@/store'
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

const lacksDynamics = () =>
  !!state.data.collisionSetting && !state.data.collisionSetting.is_dynamic_para_support

export default installationPage({
  key: 'CollisionV2',
  section: 'General',
  place: 14,
  title: 'Collision',
  picture: 'force',
  isOffered: () => has.generalCollision && (state.data.isNewProtocolRobot || !lacksDynamics()),
  isListedByHost: true,
})
