import { htmlSource } from '@/store/getters'
import { webConfig } from '@/store/web-config'
import { JsBridge } from './bridge'
import { JsBridgeMethods } from './methods'

type Environment = 'Android' | 'hybrid' | 'electron' | 'prodBrowser'

interface Surroundings {
  hasBridge: boolean
  sdkType?: string
  htmlSource: string
  isDesktopShell: boolean
}

/** Where the page runs: in a host that holds the links or leaves them to us, a desktop shell or a browser. */
export function judgeEnvironment(around: Surroundings): Environment {
  const holdsLinks = around.sdkType === 'nativeSdk' && around.htmlSource === 'webview'
  if (around.hasBridge) return holdsLinks ? 'Android' : 'hybrid'
  return around.isDesktopShell ? 'electron' : 'prodBrowser'
}

/** A desktop shell may let its pages see the process that they run in. */
function isDesktopShell() {
  const { process } = globalThis as {
    process?: { type?: string; versions?: { electron?: string } }
  }
  return (
    /electron/i.test(navigator.userAgent) ||
    !!process?.versions?.electron ||
    process?.type === 'renderer'
  )
}

export const currentEnvironment = () =>
  judgeEnvironment({
    hasBridge: JsBridge.isPresent,
    sdkType: webConfig().sdkType,
    htmlSource: htmlSource.value,
    isDesktopShell: isDesktopShell(),
  })

interface Host {
  /** The host's picture goes and the page shows. */
  closeSplash(): void
  /** Back to where the host lets the operator choose a control box. */
  leave(): void
}

const {
  closeSplashView,
  finishCurrentActivity,
  finishLoad,
  jumpSearchDeviceActivity,
  reloadVistrel,
} = JsBridgeMethods

const hosts: Record<string, Host> = {
  webview: { closeSplash: closeSplashView, leave: jumpSearchDeviceActivity },
  quiven: { closeSplash: finishLoad, leave: finishCurrentActivity },
  steering: { closeSplash: closeSplashView, leave: reloadVistrel },
}

/** The application around the page; nothing in a browser. */
export const host = (): Host | undefined =>
  JsBridge.isPresent ? (hosts[htmlSource.value] ?? hosts.webview) : undefined
