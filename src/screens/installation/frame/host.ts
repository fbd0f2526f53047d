import { inject, provide, shallowReactive, type InjectionKey, type Ref } from 'vue'
import { ask } from '@/kit/ask'
import { useScope } from '@/kit/scope'
import { endAction } from '@/link/actions'
import { t } from '@/texts'
import type { PageRecord } from './record'

/** `isPage`: the page closes. Otherwise only its wizard does. */
type MayLeave = (isPage: boolean) => boolean | Promise<boolean>

/** What the open page shares with the screen around it. `usePage` is its other side. */
export function createHost() {
  return shallowReactive({
    page: undefined as PageRecord | undefined,
    /** The safety password was typed during this visit. */
    isUnlocked: false,
    /** The page has sent the operator to the Move screen. */
    isAway: false,
    /** How many things go on that a rebuild of the menus has to wait for. */
    holds: 0,
    /** Changes run in turn: see `untilChanged`. */
    lastChange: Promise.resolve() as Promise<unknown>,
    /** The page of each change that is under way. */
    changing: [] as (PageRecord | undefined)[],
    reads: shallowReactive(
      new Set<{
        hasFailed(): boolean
        isUnderWay(): boolean
        hasData(): boolean
        /** What it shows is from before a change that the box is still at work on. */
        isOld(): boolean
        reload(): unknown
      }>(),
    ),
    drafts: shallowReactive(new Set<{ readonly isChanged: boolean; apply(): Promise<boolean> }>()),
    steps: shallowReactive(new Set<{ name: Ref<string | undefined>; title(): string }>()),
    /** Questions before the operator leaves something open that would be lost. */
    farewells: new Set<MayLeave>(),
  })
}
export type Host = ReturnType<typeof createHost>

const KEY: InjectionKey<Host> = Symbol('installation')
export const provideHost = (host: Host) => provide(KEY, host)
export const useHost = () => inject(KEY)!

/** Who saves, applies or leaves waits for the last change, which may be the second half of one. */
export async function untilChanged(host: Host) {
  let awaited
  while (awaited !== host.lastChange) await (awaited = host.lastChange)
}

/** Cancel isn't the only way out of a wizard: Back and the breadcrumb ask this too. Call it in `setup`. */
export const askBeforeLeaving = (mayLeave: MayLeave) => useMember(useHost().farewells, mayLeave)

/** For what was taught or measured and isn't stored yet. Gives the question for Cancel. Call it in `setup`. */
export function askBeforeDiscarding(
  hasResults: (isPage: boolean) => boolean,
  title = t('Cancel Measurement'),
) {
  async function mayDiscard(isPage = true) {
    endAction() // the Move screen must not open behind the question, nor for a wizard that is closed
    if (!hasResults(isPage)) return true
    const answer = await ask({
      owner: 'installation',
      type: 'warning',
      title,
      text: t('Canceling will discard the measured results. Continue anyway?'),
      buttons: { cancel: t('Cancel'), confirm: t('Confirm') },
    })
    return answer === 'confirm'
  }
  askBeforeLeaving(mayDiscard)
  return mayDiscard
}

/** Keeps a member in the set for as long as the component lives. */
export function useMember<Member>(set: Set<Member>, member: Member) {
  const join = () => {
    set.add(member)
    return () => void set.delete(member)
  }
  useScope().own(join, { whileHidden: true })
}
