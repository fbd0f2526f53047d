/*
 * Describes an installation page at place 7 of its section, with its view imported when component
 * is called.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'about',
  section: 'VuroCaps',
  place: 7,
  title: 'weldingNameSpace.About',
  picture: 'info',
  isOffered: offersWelding,
  component: () => import('./About.vue'),
})
