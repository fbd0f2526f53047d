/*
 * Registers the MechMind page, which needs both plug-in pages and its own switch; the component
 * loads on demand.
 */
import { offersPlugIn } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'
import { has } from '@/store/has'

export default installationPage({
  key: 'MechMind',
  section: 'VuroCaps',
  place: 2,
  title: 'MechMind Visual',
  picture: 'camera',
  isOffered: () => has.plugInPages && offersPlugIn('enableMMVision'),
  component: () => import('./MechMind.vue'),
})
