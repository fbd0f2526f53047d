/*
 * Registers the localization page as fourth in its section, offered by its plug-in switch alone
 * and loaded on demand.
 */
import { offersPlugIn } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'VisualLocalization',
  section: 'VuroCaps',
  place: 4,
  title: 'vision.Visual Localization',
  picture: 'target',
  isOffered: () => offersPlugIn('enableVisionLocalization'),
  component: () => import('./Localization.vue'),
})
