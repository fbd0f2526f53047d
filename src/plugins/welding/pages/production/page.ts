/*
 * Describes the production page at place 6 of its section; its view is imported when component is
 * called.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'productDatas',
  section: 'VuroCaps',
  place: 6,
  title: 'weldingNameSpace.Product Datas',
  picture: 'chart',
  isOffered: offersWelding,
  component: () => import('./Production.vue'),
})
