/**
 * Lets the control that is being tapped look busy until the signal ends. Call it before anything is awaited: later
 * nobody knows which control that was.
 */
export function showBusy(signal: AbortSignal) {
  const tapped = globalThis.event?.target as Partial<Element> | null | undefined
  const control = tapped?.closest?.('button, [role=button]')
  if (!control || signal.aborted) return
  control.ariaBusy = 'true'
  signal.addEventListener('abort', () => (control.ariaBusy = null), { once: true })
}
