/*
 * Describes the Tool Position page; `isOffered` asks the store when it is called, not at import.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ToolPosition',
  section: 'Safety',
  place: 7,
  title: 'Tool Position',
  picture: 'tool-envelope',
  isOffered: () => has.toolPositions,
  isListedByHost: true,
  component: () => import('./ToolPosition.vue'),
})
