/*
 * Describes the multi-pass page at place 3 of its section; its view is imported when component is
 * called.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'multiPass',
  section: 'VuroCaps',
  place: 3,
  title: 'weldingNameSpace.Multi-layer Multi-pass Welding',
  picture: 'list',
  isOffered: offersWelding,
  component: () => import('./MultiPass.vue'),
})
