import { computed, inject, provide, type InjectionKey } from 'vue'

/** What a form, a row or a dialog hands down to the controls in it. */
interface Surroundings {
  isLocked(): boolean
  /** Names a control that has no label of its own. */
  caption(): string | undefined
  isStacked(): boolean
}

const KEY: InjectionKey<Surroundings> = Symbol('form')
const NONE: Surroundings = {
  isLocked: () => false,
  caption: () => undefined,
  isStacked: () => false,
}

/** A lock adds to that of the form around it. Gives what now holds. */
export function provideForm(own: Partial<Surroundings>) {
  const outer = inject(KEY, NONE)
  const form = { ...outer, ...own, isLocked: () => outer.isLocked() || !!own.isLocked?.() }
  provide(KEY, form)
  return form
}

/** A dialog is no part of the form that it is written in. It may have a lock of its own. */
export const leaveForm = (isLocked = NONE.isLocked) => provide(KEY, { ...NONE, isLocked })

export interface ControlProps {
  disabled?: boolean
  /** The field's accessible name, where the caption of its row doesn't say it. */
  label?: string
}

const CONTROLS = 'button, input, textarea, [contenteditable=true], [role=slider]'
const FREE = '[data-ignores-lock], [data-stops]'

/** The control under a finger, if a lock would turn it off. Whoever touches anything else only looks. */
export function lockableAt(target: Element) {
  const control = target.closest(CONTROLS)
  return control?.matches(FREE) ? null : control
}

interface FreeProps extends ControlProps {
  /** The control works in a locked form too: a stop, or what only changes what is seen. */
  ignoresLock?: boolean
}

/** Whether a control is off, by itself or by its form, and what it is called. */
export function useControl(props: FreeProps) {
  const form = inject(KEY, NONE)
  return {
    isOff: computed(() => !!props.disabled || (!props.ignoresLock && form.isLocked())),
    name: computed(() => props.label ?? form.caption()),
  }
}
