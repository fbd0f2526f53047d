/*
 * Describes the Obstacle marker page, offered only when the store has safetyShapePages, with its
 * component loaded on demand.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ObstacleMarker',
  section: 'Safety',
  place: 9,
  title: 'Obstacle marker',
  picture: 'package',
  isOffered: () => has.safetyShapePages,
  isListedByHost: true,
  component: () => import('./Obstacles.vue'),
})
