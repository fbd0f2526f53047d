/*
 * Describes the safety I/O page, first under Safety.
 */
import { state } from '@/store'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'IO',
  section: 'Safety',
  place: 1,
  title: 'I/O',
  picture: 'io',
  // Only an explicit `false` withdraws the page; a missing `hasSafetyIo` or `input` leaves it on
  // offer.
  isOffered: () => state.data.uniqueFunction.hasSafetyIo?.input !== false,
  component: () => import('./SafetyIo.vue'),
})
