import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { isValidIP } from '@/shared/formats/addresses'
import type { ControllerInfo } from '@/shared/robot/machine'
import { robotApi, versionApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { dispatch, dispatchChange, state } from '@/store'
import { isWebViewEnv } from '@/store/getters'
import { t } from '@/texts'
import { fetchFromBox, http } from '../api/http'
import { WAITS } from '../waits'

const SECOND = 1000
const TICK = 2 * SECOND
/** For a backend to answer the scan, and for the scan as a whole. */
const HEALTH_LIMIT = 14 * SECOND
const SCAN_LIMIT = 19 * SECOND

/** How often the rows of the open list are read again, and how many misses in a row one survives. */
const STAGES = [
  { until: 20 * SECOND, every: 2 * SECOND, misses: 3 },
  { until: 300 * SECOND, every: 4 * SECOND, misses: 3 },
  { until: Infinity, every: 10 * SECOND, misses: 0 },
]

let scan = new AbortController()
let refresh = new AbortController()
/** Where a backend answered the last scan. */
let answering = new Set<string>()

/** The address of this device. A plain browser knows only that of the page's host. */
function ownAddress() {
  const { hostname } = location
  if (hostname === 'localhost') return '127.0.0.1'
  return isValidIP(hostname) ? hostname : state.ipConnect.prveSelectedBackendIp
}

/** Looks for control boxes in the subnet of this device, and lists them in `ipConnect/controlBoxInfoList`. */
export function getNewInfoList() {
  getInfoTimerStop()
  answering = new Set()
  publish([])
  if (isListWanted() && !isWebViewEnv.value && !ownAddress()) {
    dispatch('ipConnect/connectSwitch', 'input')
    toast(t('No search is possible from here. Enter the IP address.'), 'info', 5000)
  }
  const isWanted = isListWanted() && !isWebViewEnv.value
  dispatch('ipConnect/ctrlListRefreshBtnLoading', isWanted)
  if (isWanted) lookAround(scan.signal).catch(() => {}) // another scan or a connection ended it
}

/** Gives up the scan that is under way. */
export function getInfoTimerStop() {
  scan.abort()
  scan = new AbortController()
}

/** Keeps the rows current for as long as the list is open. */
export function updateInfoInterval() {
  updateInfoTimerStop()
  if (isListOpen()) refreshUntilStopped(refresh.signal).catch(() => {})
}

export function updateInfoTimerStop() {
  refresh.abort()
  refresh = new AbortController()
}

/** What the control box at this address tells about itself. */
export async function getTargetIpInfo(ip: string, id = ''): Promise<ControllerInfo> {
  const info = await ask(ip, HEALTH_LIMIT, undefined, id).catch(() => undefined)
  if (info) return info
  throw new Error(t('Unable to find the control box corresponding to this IP address:') + ip)
}

/** A box that tells no interface version may still run the controller software of the old series. */
export async function notLegacyZolmVersion(ip: string) {
  try {
    const path = versionApi.versions
    const { code, data } = await http({ ip, path, method: 'get', timeout: WAITS.introduction })
    return code === 200 && !!data!.zolm && !data!.zolm.startsWith('0.26')
  } catch (error) {
    log(`${versionApi.versions} ${error}`, 'ERROR')
    return false
  }
}

const isListWanted = () => state.ipConnect.connectSwitch === 'list'
const isListOpen = () => isListWanted() && state.ipConnect.controlBoxListDialogShow

// Nobody looks at the list any more.
watch(isListOpen, (isOpen) => {
  if (isOpen) return
  dispatch('ipConnect/ctrlListRefreshBtnLoading', false)
  getInfoTimerStop()
  updateInfoTimerStop()
})

async function lookAround(signal: AbortSignal) {
  const subnet = ownAddress().replace(/\d+$/, '')
  const found: ControllerInfo[] = []
  const started = Date.now()
  const greetings = Array.from({ length: 256 }, async (_, host) => {
    const info = await greet(subnet + host, signal, started)
    if (info) found.push(info)
  })

  await pause(TICK, signal)
  const justLeft = sessionStorage.getItem('rebotNeedIgnoreIp')
  publish(found.filter(({ ip }) => ip !== justLeft)) // from now on the refresh keeps the list

  await Promise.all([pause(HEALTH_LIMIT - TICK, signal), ...greetings])
  if (!answering.size && isListOpen()) return getNewInfoList()
  dispatch('ipConnect/ctrlListRefreshBtnLoading', false)
}

/** A backend that does not tell about itself in time is asked again with each refresh. */
async function greet(ip: string, signal: AbortSignal, started: number) {
  try {
    const call = { ip, path: '/api/health', method: 'get', timeout: HEALTH_LIMIT, signal } as const
    if (!(await fetchFromBox(call)).ok) return undefined
    answering.add(ip)
    return await ask(ip, started + SCAN_LIMIT - Date.now(), signal)
  } catch {
    return undefined // nobody lives there
  }
}

async function refreshUntilStopped(signal: AbortSignal) {
  let pass = Promise.resolve()
  for (let elapsed = TICK; ; elapsed += TICK) {
    await Promise.all([pause(TICK, signal), pass])
    const { every, misses } = STAGES.find(({ until }) => elapsed < until)!
    if (answering.size && elapsed % every === 0) pass = readAgain(misses, signal)
  }
}

async function readAgain(misses: number, signal: AbortSignal) {
  const asked = answering
  const rows = await Promise.all(
    [...asked].map((ip) =>
      ask(ip, TICK, signal).catch(() => {
        const row = state.ipConnect.controlBoxInfoList.find((shown) => shown.ip === ip)
        return row && row.reqMiss < misses ? { ...row, reqMiss: row.reqMiss + 1 } : undefined
      }),
    ),
  )
  // A new scan began meanwhile, or a connection.
  if (asked === answering && !signal.aborted) publish(rows.filter((row) => row !== undefined))
}

/** The backend we are connected to is told who asks: that decides the `status` in its answer. */
async function ask(ip: string, timeout: number, signal?: AbortSignal, id?: string) {
  const { backendIP, curWsId } = state.ipConnect
  const path = robotApi.getRobotInfo
  const data = { id: id || (ip === backendIP ? curWsId : '') || undefined }
  const reply = await http({ ip, path, method: 'get', data, timeout, signal })
  if (reply.code === 200) return { ...reply.data!, ip, reqMiss: 0 }
  log(`${ip} ${path} ${JSON.stringify(reply)}`, 'WARN')
  return undefined
}

function publish(rows: readonly ControllerInfo[]) {
  dispatchChange('ipConnect/controlBoxInfoList', sortControllers(rows))
}

/** By address, those of the other kind of teach pendant last. */
const sortControllers = (rows: readonly ControllerInfo[]) =>
  [...rows].sort(
    (a, b) =>
      Number(a.primaryHmiType === 'korvane') - Number(b.primaryHmiType === 'korvane') ||
      addressNumber(a.ip) - addressNumber(b.ip),
  )

const addressNumber = (ip: string) =>
  ip.split('.').reduce((number, part) => number * 256 + Number(part), 0)

const log = (line: string, level: 'WARN' | 'ERROR') =>
  writeLog(line, { level, module: 'CONNECT', caller: 'discovery' })
