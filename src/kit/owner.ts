import { inject, onUnmounted, provide, type InjectionKey } from 'vue'
import { Handled } from '@/shared/waiting/handled'

/**
 * What something open on screen can be about. It ends with that, and with whatever that is a part of.
 * `page`: nothing but its own answer ends it.
 * `box`: the control box, whichever of its arms is chosen.
 * `arm`: the chosen arm of the control box. A link that is lost for a moment doesn't end it.
 * `stop`: the stop that the arm is in.
 * `editing`: the operating mode, as long as it lets the operator change things.
 * `installation`, `program`: the open one.
 */
export type Owner = keyof typeof parts

const parts = {
  page: ['box'],
  box: ['arm'],
  arm: ['stop', 'editing'],
  stop: [],
  editing: ['installation'],
  installation: ['program'],
  program: [],
} as const

const lives: Partial<Record<Owner, AbortController>> = {}

/** Ends with the owner as it is now: for a dialog, or for whatever else is begun for it. */
export const untilEndOf = (owner: Owner) => (lives[owner] ??= new AbortController()).signal

/** Who knows that it has ended, or that another one has taken its place, says so. */
export function endOwner(owner: Exclude<Owner, 'page'>) {
  for (const part of parts[owner]) endOwner(part)
  const life = lives[owner]
  delete lives[owner]
  life?.abort(new Handled(`The ${owner} has ended`))
}

const KEY: InjectionKey<Owner> = Symbol('owner')

/** All dialogs in the templates below are about this. Call it in `setup`. */
export const provideOwner = (owner: Owner) => provide(KEY, owner)

/** Acts when what the component is about ends. */
export function onEndOfOwner(act: () => void) {
  const owner = inject(KEY, undefined)
  if (!owner) return
  const life = untilEndOf(owner)
  life.addEventListener('abort', act)
  onUnmounted(() => life.removeEventListener('abort', act))
}
