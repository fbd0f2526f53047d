/*
 * Registers the Encryption page, offered only when plug-in pages exist and its own switch is on;
 * the component loads on demand.
 */
import { offersPlugIn } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'
import { has } from '@/store/has'

export default installationPage({
  key: 'Encryption',
  section: 'VuroCaps',
  place: 3,
  title: 'Encryption',
  picture: 'lock',
  isOffered: () => has.plugInPages && offersPlugIn('enableEncryption'),
  component: () => import('./Encryption.vue'),
})
