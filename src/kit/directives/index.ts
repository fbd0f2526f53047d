/*
 * Registers three directives for the whole app and declares their types for templates.
 */
import type { App } from 'vue'
import { dialogDrag } from './dialog-drag'
import { longpress } from './longpress'
import { customScrollbar } from './scrollbar'

declare module 'vue' {
  // The keys here carry the `v` prefix, while `app.directive` takes the name without it.
  interface GlobalDirectives {
    vCustomScrollbar: typeof customScrollbar
    vDialogDrag: typeof dialogDrag
    vLongpress: typeof longpress
  }
}

export function installDirectives(app: App) {
  app.directive('customScrollbar', customScrollbar)
  app.directive('dialogDrag', dialogDrag)
  app.directive('longpress', longpress)
}
