import { dispatch } from '@/store'
import { backendSupportProgramTree } from '@/store/getters'
import { forgetLiveValues } from './live-values'

/** What a connection, or the page's last visit, has left in the store is no longer true. */
export function forgetConnection() {
  // A tree stays in the backend; a document is the page's own, and so is what was not saved of it.
  if (backendSupportProgramTree.value) dispatch('data/isTempProgram', false)
  forgetLiveValues('box')
}
