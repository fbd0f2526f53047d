/*
 * Registers the welding machine page in its section, offered where `offersWelding` allows, with
 * its component loaded on demand.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'weldingWelder',
  section: 'VuroCaps',
  place: 1,
  title: 'weldingNameSpace.Welding Machine',
  picture: 'weld',
  isOffered: offersWelding,
  component: () => import('./WeldingMachine.vue'),
})
