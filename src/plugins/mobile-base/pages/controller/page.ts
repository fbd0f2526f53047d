/*
 * Describes the controller page for the installation screens; its component is loaded on demand,
 * through a dynamic import.
 */
import { offersPlugIn } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'
import { has } from '@/store/has'

export default installationPage({
  key: 'Vuroagv',
  section: 'VuroCaps',
  place: 1,
  title: 'AMR Controller',
  picture: 'agv',
  isOffered: () => has.plugInPages && offersPlugIn('enableAgv'),
  component: () => import('./Controller.vue'),
})
