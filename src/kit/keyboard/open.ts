import { shallowRef, type VNodeChild } from 'vue'

/** The one keyboard on screen. `KeyboardHost` draws it. */
export interface OpenKeyboard {
  /** The keyboard stands beside this field. */
  field: HTMLElement
  draw: () => VNodeChild
  /** The keyboard fills the lower edge of the screen instead. */
  isDocked?: boolean
  /** The entry that it has come back with by itself. Who closes it as it is doesn't want that. */
  cameBackWith?: unknown
  /** What its confirm key does. */
  confirm?: () => void
}

export const keyboard = shallowRef<OpenKeyboard>()

export function closeKeyboard(field = keyboard.value?.field) {
  if (keyboard.value?.field === field) keyboard.value = undefined
}
