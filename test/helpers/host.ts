import type { Page } from 'playwright-core'
import type { StationPickParams } from '@/host/methods'
import type { WebConfig } from '@/store/web-config'
import type { BoxOptions } from '../../box/box'
import { newTablet, openStart, untilConnected } from './browser'
import { holdLinks, type Reports } from './host-links'

declare global {
  /** What the page has asked of the host, and what it has answered. */
  var hostCalls: string[]
  var hostReplies: Record<string, unknown>
  /** What it has downloaded, by its path on the tablet: the size. */
  var hostFiles: Record<string, number>
  /** The status with which a download ends. Without one it stands still halfway. */
  var hostDownloadEnd: number | undefined
  /** For what its map of the mobile base is open. */
  var hostPicker: StationPickParams | undefined
  /** Only there if the host holds the links. */
  var askLinks: ((method: string, params: unknown) => Promise<unknown>) | undefined
}

/** Runs the page as a host or `npm start` wants it. */
export const startPage = (page: Page, url: string, config: object) =>
  page.goto(`${url}?webConfig=${encodeURIComponent(encodeURIComponent(JSON.stringify(config)))}`)

/** Opens a further page, in an application that holds it and names the control box. */
export async function openHost(
  open: Awaited<ReturnType<typeof openStart>>,
  config: Partial<WebConfig> = {},
  { address = open.box.options.address, reports }: { address?: string; reports?: Reports } = {},
) {
  const page = await newTablet(open.page.context().browser()!)
  await page.addInitScript(playHost, address)
  if (config.sdkType === 'nativeSdk') await holdLinks(page, address, reports)
  await startPage(page, open.url, { showIpDialog: ['native'], ...config })
  return page
}

/** The built page in a host that holds its links, connected to a box. */
export async function openInHost(
  config: Partial<WebConfig> = {},
  how: { reports?: Reports } = {},
  options: Partial<BoxOptions> = {},
) {
  const open = await openStart({ clientLimit: 2, ...options })
  const page = await openHost(open, { sdkType: 'nativeSdk', ...config }, how)
  await untilConnected(page)
  return { ...open, page }
}

export const callsOf = (page: Page) => page.evaluate(() => globalThis.hostCalls)

/** The host asks the page for something, and gets the answer if there is one. */
export const askPage = (page: Page, method: string, params: object) =>
  page.evaluate(
    async ([method, params]) => {
      const request = { request: true, method, params, id: method }
      globalThis.vuroJsBridge!.nativeToWebRpcBridge!(JSON.stringify(request))
      await new Promise((done) => setTimeout(done, 100))
      return globalThis.hostReplies[method]
    },
    [method, params] as const,
  )

/** Waits until the host's map of the mobile base is open, and gives for what. */
export async function untilPickerOpens(page: Page) {
  await page.waitForFunction(() => globalThis.hostPicker)
  return page.evaluate(() => globalThis.hostPicker!)
}

/** The operator picks a station on that map, or a route. */
export async function pickOnMap(page: Page, picked: object | object[]) {
  await untilPickerOpens(page)
  await page.evaluate(() => (globalThis.hostPicker = undefined))
  const key = Array.isArray(picked) ? 'multipleStationData' : 'singleStationData'
  return askPage(page, 'selectStationOnMap', { [key]: picked })
}

/** Runs in the page: the application around it, and what that answers. */
function playHost(ip: string) {
  const apkList: { apkName: string }[] = []
  const answers: Record<string, object> = {
    currentConnectedDevice: { ip, networkModel: 'wifi' },
    getClientDeviceInfo: {
      versionName: '2.3.0+7',
      osType: 'Android',
      manufacturer: 'Acme',
      deviceName: 'Tab 10',
    },
    getDownloadedApkList: { apkList },
    installDownloadedApk: {},
    selectStationOnMap: {},
    getWifiInfo: { connectState: 2, open: true, signalStrength: -40 },
    startNetworkRealtimeMonitor: { success: false },
  }
  globalThis.hostCalls = []
  globalThis.hostReplies = {}
  globalThis.hostFiles = {}
  globalThis.hostDownloadEnd = 3
  localStorage.lang = 'en'
  const host = {
    async webToNativeRpcBridge(text: string) {
      const call = JSON.parse(text)
      if (!call.request) return void (globalThis.hostReplies[call.method] = call.params)
      globalThis.hostCalls.push(call.method)
      if (call.method === 'downloadFile' && call.params.outputName.endsWith('.apk'))
        return fetchApp(call.params)
      if (call.method === 'downloadFile') return fetchFile(call.params)
      if (call.method === 'selectStationOnMap') globalThis.hostPicker = call.params
      if (call.method === 'uploadLogToWorkspace')
        answers[call.method] = await storeLogs(call.params)
      const params = answers[call.method] ?? (await globalThis.askLinks?.(call.method, call.params))
      const reply = { ...call, request: false, params }
      if (params) setTimeout(() => host.nativeToWebRpcBridge(JSON.stringify(reply)))
    },
    webToNativeWsBridge: (text: string) => globalThis.askLinks?.('toBackend', text),
    nativeToWebRpcBridge(_reply: string) {}, // the page puts its own here
  }
  function fetchApp({ outputName, callbackName }: Record<string, string>) {
    apkList.push({ apkName: outputName })
    setTimeout(() => report(callbackName, { status: 3 }))
  }
  async function fetchFile({ url, path, outputName, callbackName }: Record<string, string>) {
    const { size: total } = await (await fetch(url)).blob()
    report(callbackName, { status: 1 })
    report(callbackName, { status: 2, download: total / 2, total })
    while (!globalThis.hostDownloadEnd) await new Promise((done) => setTimeout(done, 20))
    if (globalThis.hostDownloadEnd === 3) globalThis.hostFiles[path + outputName] = total
    report(callbackName, { status: globalThis.hostDownloadEnd, outputFileName: outputName })
  }
  function report(method: string, params: object) {
    host.nativeToWebRpcBridge(JSON.stringify({ request: true, id: 'file', method, params }))
  }
  async function storeLogs(period: object) {
    const body = JSON.stringify({ jsonStr: JSON.stringify({ tabletLog: period }) })
    const url = `http://${ip}:8090/api/report/assemble-attachment`
    const { data } = await (await fetch(url, { method: 'POST', body })).json()
    return { state: 1, logPath: data }
  }
  Object.assign(globalThis, { vuroJsBridge: host })
}
