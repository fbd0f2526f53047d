import type { App } from 'vue'
import { isHandled } from '@/shared/waiting/handled'
import { isLostCode, noteLostCode, offerReload } from './lost-code'

/** A `Handled` rejection may end uncaught, and code that can't be fetched is told. Any other is a fault of the page, and is reported as one. */
export function letHandledErrorsPass(app: App) {
  noteLostCode()
  window.addEventListener('unhandledrejection', (event) => {
    if (isDealtWith(event.reason)) event.preventDefault()
  })
  // What a listener, a watcher or a hook throws comes here, not to the window.
  app.config.errorHandler = (error) => void (isDealtWith(error) || reportError(error))
}

function isDealtWith(error: unknown) {
  if (!isLostCode(error)) return isHandled(error)
  void offerReload(error)
  return true
}
