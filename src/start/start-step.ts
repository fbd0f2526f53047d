interface Situation {
  /** Where the address of the control box may come from: the host, or the operator. */
  isWebView: boolean
  isBrowser: boolean
  sdkType?: string
  /** The page was loaded again while it was connected. */
  wasConnected: boolean
}

/** How the page comes to its control box. */
export function startStep({ isWebView, isBrowser, sdkType, wasConnected }: Situation) {
  if (isWebView) return 'askHost'
  if (!isBrowser) return 'wait'
  if (sdkType === 'nativeSdk') return 'refuse'
  return wasConnected ? 'reconnect' : 'choose'
}
