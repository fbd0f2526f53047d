import type { PadDeviceInfo } from '@/shared/robot/machine'
import type { SdkAnswer, SdkCallBatch } from '@/shared/wire/sdk'
import { htmlSource } from '@/store/getters'
import { JsBridge } from './bridge'
import { logging } from './log'

/** How the host sees the links while it holds them. */
export interface ConnectState {
  sdkConnectState?: boolean
  backendConnectState?: boolean
  /** With which the backend closed its socket, 0 when it did not. */
  closeCode?: number
  /** ms */
  delayTime?: number
}

/** Opens the host's map of the mobile base. The stations are those that are chosen so far. */
export interface StationPickParams {
  /** 8: a route, 9: a reference point, 10: a charging station, 12: where bins are unloaded. */
  source: 8 | 9 | 10 | 12
  /** A single station has 1; a route has none. */
  type?: 1
  singleStationData: object | null
  multipleStationData: object[] | null
}

interface WifiInfo {
  /** 2 when connected, 3 when not. */
  connectState: number
  open: boolean
  /** dBm */
  signalStrength: number
}

interface NetworkCheck {
  maximumLatencyMs: number
  minimumLatencyMs: number
  averageLatencyMs: number
  packetLossRatePercent: number
  rssiDbm: number
  wifiBand: 'BAND_2_4_GHZ' | 'BAND_5_GHZ' | 'BAND_6_GHZ' | 'UNKNOWN'
  linkSpeedMbps: number
  channelRating: 'EXCELLENT' | 'GOOD' | 'FAIR' | 'POOR' | 'VERY_POOR' | 'UNKNOWN'
}

interface HostDownload {
  url: string
  /** "GET", or the body that the host shall post. */
  httpMethod: string
  path: string
  /** Names the download in the host's reports. */
  timestamp: number
  outputName: string
  /** The method of ours that the host calls with its progress. */
  callbackName: string
}

type RtdeRequest =
  | { type: 'registerVariableChangeEvent' | 'registerScriptError' }
  | {
      type: 'batchAddRtdeTopicCallbacks'
      robotIndex: number
      topicName: string[]
      /** ms */
      frequency: number
    }

interface HostMethod<Params, Reply> {
  /** ms that the reply may take; none is expected without. */
  timeout?: number
  /** The one edition of the host that knows it. */
  edition?: string
  /** For a reply that comes in more than one form. */
  read?: (reply: never) => Reply
  params?: Params
}

const tell = <Params = void>(edition?: string): HostMethod<Params, void> => ({ edition })
const ask = <Reply, Params = void>(
  timeout = 5000,
  read?: (reply: never) => Reply,
): HostMethod<Params, Reply> => ({ timeout, read })

const fromText = <T>(reply: T | string): T =>
  typeof reply === 'string' ? JSON.parse(reply) : reply

const methods = {
  currentConnectedDevice: ask<{ ip: string; networkModel: string }>(),
  getClientDeviceInfo: ask<Partial<PadDeviceInfo>>(),
  deviceManufacturer: ask<{ deviceManufacturerName: string }>(),
  getWifiInfo: ask<WifiInfo>(5000, fromText),

  // the links, while the host holds them
  getConnectState: ask<ConnectState>(),
  getServerIdAndClientId: ask<{ serverId: string; clientId: string }>(),
  closeBackendSocket: tell(),
  notifyWebviewConnectionChange: tell<{ status: boolean }>(),

  callVuroSdk: ask<SdkAnswer, SdkCallBatch>(),
  callVuroSdkRtde: ask<{ success: boolean }, RtdeRequest>(),

  // where the host goes
  jumpSearchDeviceActivity: tell(),
  toSearchDevicePage: tell(),
  refreshWebZolmParam: tell(),
  reloadVistrel: tell(),
  reloadWebView: tell(),
  closeSplashView: tell(),
  finishLoad: tell(),
  finishCurrentActivity: tell(),
  exitAPP: tell(),
  steeringJumpVistrel: tell<{ isErrorSource: boolean }>('steering'),
  goBackSteering: tell('steering'),

  // the keyboard
  copyClipboard: tell<{ clipboardText: string }>(),
  pasteClipboard: ask<{ clipboardText: string }>(),
  keyboardAdaptation: ask<{ screenHeightPx: number; keyboardHeight: number }>(),
  keyboardClose: ask<unknown>(),

  // files and logs
  saveLog: tell<{ logStr: string }>(),
  uploadLogToWorkspace: ask<{ state: number; logPath: string }, { packRuleCode: number }>(600_000),
  downloadFile: tell<HostDownload>(),
  getDownloadedApkList: ask<{ apkList: { apkName: string }[] }, { apkNames: string[] }>(),
  installDownloadedApk: ask<unknown, { apkName: string }>(),

  // its own screens, which report by a request of the host
  evokeScanCode: tell<{ typeSource: 1 | 2 }>(),
  selectStationOnMap: ask<unknown, StationPickParams>(),

  // the quality of the network
  startNetworkRealtimeMonitor: ask<{ success: boolean }>(2000),
  startNetworkManualCheck: ask<NetworkCheck>(20_000),
}

type Methods = typeof methods
/** Who asks may allow another time than the usual one. */
type Call<M> =
  M extends HostMethod<infer Params, infer Reply>
    ? (params: Params, timeout?: number) => Promise<Reply>
    : never

/** What the host can be asked and told: `await JsBridgeMethods.getConnectState()`. */
export const JsBridgeMethods = Object.fromEntries(
  Object.entries(methods as Record<string, HostMethod<unknown, unknown>>).map(([name, method]) => [
    name,
    async (params?: unknown, timeout = method.timeout) => {
      const { edition, read } = method
      if (edition && edition !== htmlSource.value) return
      const reply = await JsBridge.callNative<unknown>(name, params, timeout)
      return read ? read(reply as never) : reply
    },
  ]),
) as unknown as { [Name in keyof Methods]: Call<Methods[Name]> }

if (JsBridge.isPresent) logging.send = (logStr) => void JsBridgeMethods.saveLog({ logStr })
