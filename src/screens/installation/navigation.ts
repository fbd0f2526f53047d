import { computed, onActivated, onDeactivated, shallowRef, watch } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { useScope } from '@/kit/scope'
import { endActionWith } from '@/link/actions'
import { defaultUniqueFunction } from '@/shared/robot/machine'
import { markUnappliedSafety, mayLeaveSafety } from '@/shell/safety/apply'
import { unlockSafety } from '@/shell/safety/unlock'
import { dispatch, state } from '@/store'
import { isSteering } from '@/store/getters'
import { untilChanged, type Host } from './frame/host'
import type { PageRecord, Section } from './frame/record'
import { defaultSection, lacksHandleModel, offeredPage } from './menus'

/** The page that the app store wants opened, once. */
function takeAppStorePage(): string | undefined {
  const stored = sessionStorage.getItem('appStore_page_info')
  sessionStorage.removeItem('appStore_page_info')
  return JSON.parse(stored ?? 'null')?.name
}

/** Which section and page are shown, and what is asked on the way into and out of Safety. */
export function useNavigation(pages: readonly PageRecord[], host: Host) {
  const section = shallowRef(defaultSection())
  endActionWith(() => host.page)
  const openStep = computed(() => [...host.steps].find(({ name }) => name.value !== undefined))

  function show(next: Section, page?: PageRecord) {
    section.value = next
    host.page = page
    if (next !== 'Safety') host.isUnlocked = false
    dispatch('data/pageShows', page?.key ?? '')
  }
  async function mayClose(isPage = true) {
    for (const mayLeave of host.farewells) if (!(await mayLeave(isPage))) return false
    return true
  }
  async function closePage() {
    if (await mayClose()) show(section.value)
  }
  async function closeStep() {
    if (await mayClose(false)) host.steps.forEach(({ name }) => (name.value = undefined))
  }

  // Safety

  let asking = new AbortController()

  /** Not set: a newer question has taken its place, or the screen was left. */
  async function unlock() {
    asking.abort()
    const { signal } = (asking = new AbortController())
    const isRight = await unlockSafety(signal)
    if (signal.aborted) return undefined
    host.isUnlocked = isRight
    if (isRight) void markUnappliedSafety()
    return isRight
  }

  /** Safety may be shown before its password, but is of no use without. */
  async function unlockShown() {
    if (section.value !== 'Safety' || host.isUnlocked || (await unlock()) !== false) return
    if (isSteering.value && host.page) await handBack()
    show('General')
  }

  async function mayLeaveSection() {
    asking.abort()
    return !host.isUnlocked || mayLeaveSafety(untilChanged(host))
  }

  // The ways to a section and to a page

  async function openSection(next: Section) {
    if (next === section.value) return
    if (await (next === 'Safety' ? unlock() : mayLeaveSection())) show(next)
  }

  /** For a tile, the host and the app store alike. A page that isn't offered opens nothing. */
  async function openPage(key: string) {
    const page = offeredPage(pages, key)
    const isFree = !page || !host.page || page === host.page || (await mayClose())
    if (page && isFree && (page.section === 'Safety' || (await mayLeaveSection()))) {
      if (isSteering.value) dispatch('data/steeringChildPageName', key)
      show(page.section, page)
    }
    await unlockShown()
  }

  /** Opens what the app store or a steering host has named. */
  async function arrive() {
    const isSteered = isSteering.value && state.data.steeringParentPageName === 'Installation'
    const named = takeAppStorePage() ?? (isSteered && state.data.steeringChildPageName)
    if (named) return openPage(named)
    if (!isSteered) return unlockShown()
    if (await mayLeaveSection()) show('General')
  }

  async function handBack() {
    if (!(await mayClose()) || !(await mayLeaveSection())) return
    if (host.page) {
      const { key, place } = host.page
      localStorage.setItem('subNavActiveBack', String(place - 1))
      localStorage.setItem('subTypeBack', key)
    }
    show(section.value)
    host.isUnlocked = false
    dispatch('data/steeringParentPageName', '')
    dispatch('data/steeringChildPageName', '')
    void JsBridgeMethods.goBackSteering()
  }

  // The page closes with each other capability record, and after a restart of the controller.

  const machine = () => [
    state.data.uniqueFunction,
    state.data.controlStartupStamp,
    defaultSection(),
  ]
  /** What is learnt only now was true before. */
  const UNKNOWN: unknown[] = [defaultUniqueFunction, 0]
  let builtFor: unknown[] = []

  function rebuild() {
    if (host.holds) return false
    const before = builtFor
    builtFor = machine()
    const changed = builtFor.flatMap((part, at) => (part === before[at] ? [] : [before[at]]))
    if (changed.length && lacksHandleModel()) {
      const line =
        'Handle setting page hidden because hasHandleIntergated is true but handleModelType is 0.'
      writeLog(line, { level: 'WARN', module: 'INSTALLATION' })
    }
    const isMissing = host.page && !offeredPage(pages, host.page.key)
    if (!isMissing && changed.every((part) => UNKNOWN.includes(part))) return false
    asking.abort()
    show(defaultSection())
    return true
  }

  const scope = useScope()
  scope.own(() =>
    watch([machine, () => host.holds], () => {
      if (rebuild()) void arrive()
    }),
  )
  scope.on('reloadInstallationPage', arrive)
  onActivated(() => {
    rebuild()
    dispatch('data/pageShows', host.page?.key ?? '')
    void arrive()
  })
  onBeforeRouteLeave((to) => (host.isAway && to.name === 'Move') || mayLeaveSection())
  onDeactivated(() => {
    asking.abort()
    if (!host.isAway) host.isUnlocked = false
  })

  return { section, openStep, openSection, openPage, closePage, closeStep, handBack }
}
