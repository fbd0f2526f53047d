import { shallowReactive } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'
import { logging } from '@/host/log'
import { endActionWith } from '@/link/actions'
import { dispatch, state } from '@/store'
import { isSteering } from '@/store/getters'
import { NOT_LINKED } from '../mode/modes'
import { closePopOvers } from './pop-overs'

export const router = createRouter({
  history: createWebHashHistory(),
  routes: [],
  scrollBehavior: () => ({ top: 0 }),
})

router.beforeEach(({ name }, from) => {
  dispatch('data/cantMoveToast', false)
  // The browser's way back, or a start-up program, leads where the menu doesn't.
  const isClosed =
    state.data.isLinkMode && !isSteering.value && NOT_LINKED.includes(name as ScreenName)
  if (isClosed) return from.name ? false : { name: 'Dashboard' }
})
router.afterEach(() => void requestAnimationFrame(closePopOvers))
endActionWith(() => router.currentRoute.value.name)
logging.screen = () => String(router.currentRoute.value.name ?? 'Start')

declare global {
  /** The screens by the names of their routes, and what each can be sent. */
  interface Trips {
    Dashboard: { noVuroControl?: boolean; wantsLogs?: boolean } | undefined
    /** Selects the node with this line number. */
    Program: { line: number } | undefined
    Installation: undefined
    Move: undefined // see `openMove`
    'I/O': undefined
    logCenter: undefined
    app: undefined
    Setting:
      | {
          toCleanUp?: boolean
          toPWSetting?: 'Admin' | 'Mode' | 'Safety'
          toNetwork?: boolean
          networkInterface?: string
        }
      | undefined
    ExpertMode: { isUnlocked: true } | undefined
  }
}
export type ScreenName = keyof Trips

const pendingTrips = shallowReactive<Partial<Trips>>({})

/** Opens a screen and brings it something. A journey that is refused brings nothing. */
export async function goTo<Name extends ScreenName>(name: Name, trip?: Trips[Name]) {
  await router.push({ name })
  if (isAt(name)) pendingTrips[name] = trip
}

/** What a screen was sent, once. Taken in an effect, it also reaches a screen already shown. */
export function takeTrip<Name extends ScreenName>(name: Name) {
  const trip: Partial<Trips>[Name] = pendingTrips[name]
  delete pendingTrips[name]
  return trip
}

/** Reactive: `isAt('Move')` in a template follows the operator. */
export const isAt = (...names: ScreenName[]) =>
  names.includes(router.currentRoute.value.name as ScreenName)
