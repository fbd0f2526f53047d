/*
 * Describes the settings page at place 5 of its section; its view is imported when component is
 * called.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'weldingConfig',
  section: 'VuroCaps',
  place: 5,
  title: 'weldingNameSpace.Welding Config',
  picture: 'configure',
  isOffered: offersWelding,
  component: () => import('./WeldingConfig.vue'),
})
