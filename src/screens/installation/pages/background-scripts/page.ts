/*
 * Describes the background script page for the menu; its view is imported only when asked for.
 */
import { has } from '@/store/has'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'BackgroundScript',
  section: 'General',
  place: 13,
  title: 'Background Script',
  picture: 'log',
  // A function, so that each call asks anew.
  isOffered: () => has.backgroundScripts,
  component: () => import('./BackgroundScripts.vue'),
})
