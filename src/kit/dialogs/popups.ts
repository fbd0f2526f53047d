import { dispatch } from '@/store'

let open = 0

const count = (change: 1 | -1) => {
  open += change
  dispatch('data/globalPopupVisible', open > 0)
}

/** Message boxes, dialogs of the sidebar and count-downs light a lamp on the welding torch. Gives the end of one. */
export function countPopup() {
  count(1)
  return () => count(-1)
}
