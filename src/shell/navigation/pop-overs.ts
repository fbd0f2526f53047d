import { closeBeside } from '@/kit/taps'

/** Menus of the bars would stay over the next screen. They close at a tap beside them. */
export function closePopOvers() {
  if (!document.querySelector('.pop-over:not(.tip)')) return
  closeBeside(document.body)
}
