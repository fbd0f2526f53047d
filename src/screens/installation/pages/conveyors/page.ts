/*
 * Registers the conveyor page, offered while `has.conveyors` holds, with its component loaded on
 * demand.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ConveyorBelt',
  section: 'General',
  place: 16,
  title: 'Conveyor Tracking',
  picture: 'conveyor',
  isOffered: () => has.conveyors,
  component: () => import('./Conveyors.vue'),
})
