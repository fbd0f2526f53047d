/*
 * Describes the planes page at place 8 of Safety, offered only with `has.safetyShapePages`.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'Planes',
  section: 'Safety',
  place: 8,
  title: 'Planes',
  picture: 'safety-plane',
  isOffered: () => has.safetyShapePages,
  isListedByHost: true,
  component: () => import('./Planes.vue'),
})
