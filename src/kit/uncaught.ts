import type { App } from 'vue'
import { isHandled } from '@/shared/waiting/handled'

/** A `Handled` rejection may end uncaught. Any other is a fault of the page, and is reported as one. */
export function letHandledErrorsPass(app: App) {
  window.addEventListener('unhandledrejection', (event) => {
    if (isHandled(event.reason)) event.preventDefault()
  })
  // What a listener, a watcher or a hook throws comes here, not to the window.
  app.config.errorHandler = (error) => void (isHandled(error) || reportError(error))
}
