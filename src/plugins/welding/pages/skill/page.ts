/*
 * Registers the welding skill page in its section, offered where `offersWelding` allows, with its
 * component loaded on demand.
 */
import { offersWelding } from '@/screens/installation/frame/offers'
import { installationPage } from '@/screens/installation/frame/record'

export default installationPage({
  key: 'weldingSkill',
  section: 'VuroCaps',
  place: 2,
  title: 'weldingNameSpace.Welding Skill',
  picture: 'path',
  isOffered: offersWelding,
  component: () => import('./Crafts.vue'),
})
