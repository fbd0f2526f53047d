/*
 * Describes the laser page at place 4 of its section; its view is imported when component is
 * called.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'laser',
  section: 'VuroCaps',
  place: 4,
  title: 'weldingNameSpace.Laser',
  picture: 'scan',
  isOffered: offersWelding,
  component: () => import('./Laser.vue'),
})
