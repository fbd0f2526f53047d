import { defineAsyncComponent, type Component } from 'vue'

const LATEST = 200 // ms: a busy page is never idle

const waiting: (() => Promise<unknown>)[] = []

/** For what the first picture doesn't need, but must be at hand when the network has gone. */
export const fetchAhead = (load: () => Promise<unknown>) => void waiting.push(load)

/** Once, when the page is mounted. What fails here fails again, and visibly, when it is needed. */
export function startFetchingAhead() {
  const fetchAll = () => Promise.allSettled(waiting.splice(0).map((load) => load()))
  if ('requestIdleCallback' in window) requestIdleCallback(fetchAll, { timeout: LATEST })
  else setTimeout(fetchAll, LATEST)
}

/** A dialog of the start's code that is fetched right after the first paint. */
export function lateDialog<Dialog extends Component>(load: () => Promise<{ default: Dialog }>) {
  fetchAhead(load)
  return defineAsyncComponent(load)
}
