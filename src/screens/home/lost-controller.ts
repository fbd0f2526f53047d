import { tell } from '@/kit/ask'
import { backToChoice, bothDisConnect } from '@/link/connection'
import { state } from '@/store'
import { t } from '@/texts'

const LEFT_OUT = 5000 // ms

/** The control box has no robot for us any more: the operator chooses another one. */
export async function leaveLostController() {
  const address = state.ipConnect.prveSelectedBackendIp
  const isLeft = bothDisConnect()
  await tell(t('controller connection failed Please reconnect.'), { owner: 'page' })
  await isLeft
  // The first look for control boxes leaves out the one that has just failed.
  sessionStorage.setItem('rebotNeedIgnoreIp', address)
  setTimeout(() => sessionStorage.removeItem('rebotNeedIgnoreIp'), LEFT_OUT)
  backToChoice()
}
