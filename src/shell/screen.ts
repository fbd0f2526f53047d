import { dispatch } from '@/store'

const DESIGN_HEIGHT = 800
const REM = 128 // px at the design's height: styles are built into it

/** The page fills the screen on which it was loaded. */
export function fitScreen() {
  const { clientHeight, style } = document.documentElement
  const heightScale = clientHeight / DESIGN_HEIGHT
  style.fontSize = `${REM * heightScale}px`
  dispatch('data/heightScale', heightScale)
}

const ZOOM_KEYS = ['+', '-', '=', '_']

/** Some browsers show a button as pressed only on a page that listens to touches. */
export const showPresses = () =>
  document.body.addEventListener('touchstart', () => {}, { capture: true, passive: true })

/** Nothing zooms or opens the browser's menu: on a touch screen that happens by accident. */
export function lockZoom() {
  const refuse = (event: Event) => event.preventDefault()
  const isZoom = (event: KeyboardEvent | WheelEvent) => event.ctrlKey || event.metaKey
  window.addEventListener('contextmenu', refuse)
  window.addEventListener('wheel', (event) => isZoom(event) && refuse(event), { passive: false })
  window.addEventListener('keydown', (event) => {
    if (isZoom(event) && ZOOM_KEYS.includes(event.key)) refuse(event)
  })
}
