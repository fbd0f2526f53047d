/** How the host wants the page to run. Fixed before the page starts. */
export interface WebConfig {
  sdkType: 'jsSdk' | 'nativeSdk'
  /** Where the address of the control box comes from. One word may stand alone. */
  showIpDialog: string | string[]
  htmlSource: 'webview' | 'quiven' | 'steering'
  backendFailedDialogMode: 'onlyH5' | 'h5ToNative' | 'nativeToH5' | 'onlyNative'
  /** Shown with the versions; "%1" becomes the year in which the controller's software was built. */
  copyright: string
  makerSite: string
  /** The two that a network port shows when the control box names none. */
  dnsServers: string[]
  /** How the page logs in to the controller. */
  controllerLogin: { userName: string; password: string }
}

declare global {
  var webConfig: Partial<WebConfig> | undefined
}

export const webConfig = (): Partial<WebConfig> => globalThis.webConfig ?? {}

/** The host holds the links to the control box itself: then the page has none to open, to close or to watch. */
export const isHostLinked = () => webConfig().sdkType === 'nativeSdk'
