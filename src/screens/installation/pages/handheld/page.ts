/*
 * Describes the handheld page, offered only where the machine has an integrated handle and a model
 * type other than 0.
 */
import { state } from '@/store'
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'HandleSetting',
  section: 'General',
  place: 12,
  // A getter, so the title follows the model type at each reading.
  get title() {
    const isPendant = state.data.uniqueFunction.handleModelType === 2
    return isPendant ? 'Teach Pendant & Handheld Controller' : 'Handle Setting'
  },
  picture: 'teach-pendant',
  isOffered: () =>
    state.data.uniqueFunction.hasHandleIntergated && !!state.data.uniqueFunction.handleModelType,
  component: () => import('./Handheld.vue'),
})
