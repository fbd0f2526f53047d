/*
 * Registers the collision page. Besides `has.generalCollision` it takes either a robot with the
 * new protocol or a collision open type other than unsupported.
 */
import { state } from '@/store'
import { CollisionOpenType, collisionOpenType } from '@/store/collision-open-type'
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'CollisionV2',
  section: 'General',
  place: 14,
  title: 'Collision',
  picture: 'force',
  isOffered: () =>
    has.generalCollision &&
    (state.data.isNewProtocolRobot || collisionOpenType() !== CollisionOpenType.unsupported),
  isListedByHost: true,
  component: () => import('./Collision.vue'),
})
