import { computed, shallowRef, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { preferencesApi } from '@/shared/paths'
import { router, takeTrip } from '@/shell/navigation/go'
import { state } from '@/store'
import { has } from '@/store/has'
import { isLocked, needsAdmin, panels, type SettingsPanel } from './panels'
import { canUnlock, unlock } from './unlock'

/** A panel that is open, and what the way to it has brought along. */
interface Visit {
  panel: SettingsPanel
  props?: object
  passesLock?: boolean
}

/** Which panels are listed and which is open. Every way to a panel ends in `show`. */
export function useNavigation() {
  const { signal } = useScope()
  const isLinked = () => state.ipConnect.backendWsRes
  const teachingMethods = useLoaded(async (signal) => {
    if (!isLinked() || !has.teachPendantChoice) return undefined
    const reply = await $service(preferencesApi.defaultPrimaryHmi, 'get', undefined, { signal })
    return reply.allowed ?? []
  }, isLinked)

  const offered = computed(() =>
    panels.filter(({ isOffered }) => isOffered?.(teachingMethods.value) ?? true),
  )
  const start = { panel: panels[0] }
  const visit = shallowRef<Visit>(start)

  let wanted: Visit
  /** The unlock is not remembered. */
  async function show(next: Visit, { checksPassword = true } = {}) {
    wanted = next
    if (needsAdmin(next.panel)) {
      if (checksPassword && !(await canUnlock(signal))) return
      if (wanted !== next) return // the operator went on while the box was asked
      if (!(await unlock(signal))) next = start
    }
    visit.value = next
  }

  function showNamed(value: unknown, brought?: Omit<Visit, 'panel'>) {
    const panel = offered.value.find((one) => one.value === value)
    if (panel) void show({ panel, ...brought })
  }

  function follow(trip: Trips['Setting']) {
    if (trip?.toCleanUp) showNamed('Clean Up', { passesLock: true })
    else if (trip?.toPWSetting) showNamed(trip.toPWSetting)
    else if (trip?.toNetwork) showNamed('Network', { props: { first: trip.networkInterface } })
  }

  // An unlock was for one control box.
  watch(
    () => state.ipConnect.backendIP,
    () => (visit.value = start),
  )
  watch(() => takeTrip('Setting'), follow, { immediate: true })
  watch(
    () => isLinked() && router.currentRoute.value.query.panel,
    (value) => {
      if (!value) return
      void router.replace({ query: {} }) // the address is followed once
      showNamed(value)
    },
    { immediate: true },
  )

  return {
    visit,
    listed: computed(() => offered.value.filter(({ section }) => section !== 'Authority')),
    isLocked: (panel: SettingsPanel) =>
      isLocked(panel) && !(visit.value.panel === panel && visit.value.passesLock),
    open: (panel: SettingsPanel) => show({ panel }),
    openFound: (panel: SettingsPanel) => show({ panel }, { checksPassword: false }),
  }
}
