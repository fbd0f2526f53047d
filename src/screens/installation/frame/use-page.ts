import { computed, shallowRef, watch, type Ref } from 'vue'
import { provideForm } from '@/kit/form'
import { loadable } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { useWorks } from '@/kit/works'
import { beginAction } from '@/link/actions'
import { currentInstallation, installationWrites } from '@/link/installation/current'
import { WAITS } from '@/link/waits'
import type { MovePageAnswer, MovePageRequest } from '@/shared/robot/move-request'
import { isHandled, Unanswered } from '@/shared/waiting/handled'
import { inTime } from '@/shared/waiting/pause'
import { safetyRound, safetyWorks } from '@/shell/safety/apply'
import { dispatch } from '@/store'
import { programActionDisabled } from '@/store/getters'
import { useDraft, type Draft } from './draft'
import { isArmBusy, mayEdit } from './editing'
import { useHost, useMember } from './host'
import { visitMoveScreen, type TripOptions } from './trip'

const HOLD_AFTER = 500 // ms

export interface ChangeOptions {
  /** False for what is no part of the installation: it isn't marked as unsaved. */
  marks?: boolean
}

export interface Page<Data> {
  /** The last good answer. Not set before the first of this installation. */
  readonly data: Data | undefined
  /** The kit's controls heed it by themselves. */
  readonly isLocked: boolean
  /** A change is under way. */
  readonly isChanging: boolean
  /** Reads again. It never rejects. */
  reload(): Promise<void>
  /**
   * The one way to write: edit guard, request, unsaved mark and a new read, also after a refusal. Changes run in turn;
   * build the request from the data that it is given. Gives whether the box took it.
   */
  change(request: (data: Data) => Promise<unknown>, options?: ChangeOptions): Promise<boolean>
  /** To the Move screen and back; the page stays alive meanwhile. Nothing after Cancel. */
  teach(request?: MovePageRequest, options?: TripOptions): Promise<MovePageAnswer | undefined>
  /** For a page with an Apply of its own. `store` gives whether that is settled. Call it in `setup`. */
  draft(store: (edited: Data) => Promise<boolean>): Draft<Data>
  /** The name of the open wizard. The breadcrumb shows its title, and closes it. Call it in `setup`. */
  step<Name extends string>(titleOf: (name: Name) => string): Ref<Name | undefined>
  /** A rebuild of the menus, which closes the page, waits for this work. */
  holdOpen<Result>(work: Promise<Result>): Promise<Result>
}

export interface PageOptions {
  /** Programs change the data too: each change of the page first reads what they have left. */
  isLive?: boolean
}

/** Reads whenever the page is shown, and after an open, a new, an apply or a drop. Call it in `setup`. */
export function usePage<Data>(
  read: (signal: AbortSignal) => Promise<Data>,
  { isLive }: PageOptions = {},
): Page<Data> {
  const host = useHost()
  const isSafety = host.page?.section === 'Safety'
  const visit = shallowRef(0)
  /** What was read before this has changed may be untrue. */
  const subject = () =>
    currentInstallation.value && [currentInstallation.value, safetyRound.value, visit.value].join()

  /** A machine may take long over a change: what is known meanwhile is shown, and read again after it. */
  let isEarly = false
  const changesBefore = host.lastChange.then(() => {
    if (isEarly) void reload()
    return true
  })
  const { page } = host
  /** By its last visit: what is known of it must not be stored again over that. */
  const wasChanging = host.changing.includes(page)
  const loaded = loadable(async (signal, about: string) => {
    isEarly = !(await inTime(WAITS.answer, changesBefore))
    const isOld = isEarly && wasChanging
    const installation = currentInstallation.value
    return { about, installation, isOld, data: await read(signal) }
  })
  const isRead = () => !loaded.failed && !!loaded.value && loaded.value.about === subject()
  const isLocked = computed(
    () =>
      !isRead() ||
      loaded.value?.isOld ||
      programActionDisabled.value ||
      (isSafety && (isArmBusy.value || !host.isUnlocked || safetyWorks.isBusy)),
  )

  let reading: Promise<unknown> | undefined
  async function untilRead() {
    while (loaded.loading) await reading
  }
  function reload() {
    const about = subject()
    if (!about) return untilRead()
    if (loaded.value?.installation !== currentInstallation.value) loaded.drop()
    reading = loaded.reload(about)
    return untilRead()
  }

  let isShown = false
  useScope().own(() => {
    isShown = true
    visit.value++
    const stop = watch(subject, reload, { immediate: true })
    return () => {
      isShown = false
      stop()
    }
  })
  useMember(host.reads, {
    hasFailed: () => loaded.failed,
    isUnderWay: () => loaded.loading,
    hasData: () => !!loaded.value,
    isOld: () => !!loaded.value?.isOld,
    reload,
  })
  provideForm({ isLocked: () => isLocked.value })

  const changes = useWorks()
  const change: Page<Data>['change'] = (request, { marks = true } = {}) => {
    const meant = currentInstallation.value
    const mark = () =>
      marks && dispatch(`data/installation${isSafety ? 'Safety' : 'Data'}IsChange`, true)
    const allowed = mayEdit() // asked at once, so that changes in a row share the question
    const turn = host.lastChange.then(async () => {
      if (!(await allowed)) return false
      await untilRead()
      if (isLive || !isRead()) await reload()
      if (!isRead() || currentInstallation.value !== meant) return false
      try {
        await request(loaded.value!.data)
        mark()
        return true
      } catch (error) {
        if (error instanceof Unanswered) mark()
        if (isHandled(error)) return false
        throw error
      } finally {
        installationWrites.value++
        const known = reload() // also of a page that was left: others show its list, or work by it
        if (isShown) await known
      }
    })
    host.lastChange = turn.catch(() => {}) // its caller gets the fault
    host.changing.push(page)
    void host.lastChange.then(() => host.changing.splice(host.changing.indexOf(page), 1))
    return changes.busyWith(turn)
  }

  async function holdOpen<Result>(work: Promise<Result>) {
    host.holds++
    try {
      return await work
    } finally {
      setTimeout(() => host.holds--, HOLD_AFTER)
    }
  }

  return {
    get data() {
      return loaded.value?.data
    },
    get isLocked() {
      return isLocked.value
    },
    get isChanging() {
      return changes.isBusy
    },
    reload,
    change,
    holdOpen,
    teach: (request = {}, options) =>
      holdOpen(beginAction((action) => visitMoveScreen(action, host, request, options))),
    draft: (store) => useDraft(() => loaded.value?.data, store),
    step<Name extends string>(titleOf: (name: Name) => string) {
      const name = shallowRef<Name>()
      useMember(host.steps, { name, title: () => titleOf(name.value!) })
      return name
    },
  }
}
