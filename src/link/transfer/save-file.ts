import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { Failure } from '@/kit/dialogs/progress'
import { toast } from '@/kit/toast'
import { t } from '@/texts'

/** A file that this device shall keep. */
export interface DeviceFile {
  /** The whole address. */
  url: string
  name: string
  /** Where a tablet keeps it. */
  folder?: string
  /** What must be posted to get it. */
  body?: object
}

export interface Progress {
  percent: number
  /** Not known at first. */
  secondsLeft?: number
}

const Status = { STARTED: 1, UNDER_WAY: 2, DONE: 3, FAILED: 4, NOT_PERMITTED: 5 }

interface HostReport {
  status: number
  /** Bytes, so far and in all. */
  download: number
  total: number
  outputFileName?: string
}

const failure = (name: string) => new Failure(`${name} ${t('Failed to download the file.')}`)

const REPORT_EVERY = 0.5 // s
export const PATIENCE = 30_000 // ms without a report, after which the host may have forgotten a file
let lastTime = 0

/**
 * Lets the host fetch a file, and gives the name under which it is kept. Its error is for the operator. It never ends
 * if the host forgets the file.
 */
export async function saveByHost(
  { url, name, folder = '/Download/', body }: DeviceFile,
  hear: (progress: Progress) => void = () => {},
  signal?: AbortSignal,
) {
  const timestamp = (lastTime = Math.max(Date.now(), lastTime + 1)) // each file has its own
  const callbackName = `download_callback_${timestamp}`
  const httpMethod = body ? JSON.stringify(body) : 'GET'
  const request = { url, httpMethod, path: folder, timestamp, outputName: name, callbackName }
  let before = 0

  const end = new Promise<HostReport>((resolve) => {
    const stop = JsBridge.registerMethod<HostReport>(callbackName, (report) => {
      const { status, download, total } = report
      if (status === Status.STARTED) hear({ percent: 0 })
      if (status === Status.UNDER_WAY) {
        hear({
          percent: (download / total) * 100,
          secondsLeft: secondsLeft(download, total, before),
        })
        before = download
      }
      if (status < Status.DONE) return
      stop()
      resolve(report)
    })
    signal?.addEventListener('abort', stop)
  })
  writeLog('JsBridge download started')
  void JsBridgeMethods.downloadFile(request)

  const { status, outputFileName } = await end
  if (status === Status.NOT_PERMITTED) {
    writeLog('JsBridge download privilege grant failed', { level: 'WARN' })
    throw new Failure(t('Failed to privilege grant.'))
  }
  if (status !== Status.DONE) {
    writeLog('JsBridge download failed', { level: 'ERROR' })
    throw failure(name)
  }
  writeLog('JsBridge download done')
  return outputFileName || name
}

function secondsLeft(received: number, total: number, before: number) {
  const rate = (received - before) / REPORT_EVERY
  return before && rate > 0 ? Math.ceil((total - received) / rate) : undefined
}

const lastWords = new Map<string, number>()

/** `files_1704164645.zip` */
export const withTimeStamp = (name: string) =>
  name.replace(/\.[^.]*$/, (ending) => `_${Math.floor(Date.now() / 1000)}${ending}`)

/**
 * Saves a file on this device, through the host or the browser, and gives the name that it got; nothing after a
 * failure, which is shown, or when the same file is on its way already.
 */
export async function saveFile(file: DeviceFile, { isStamped = false } = {}) {
  const { name } = file
  const tell = ({ message }: Error) => void toast(message, 'error')
  if (!JsBridge.isPresent) return saveByBrowser(file).catch(() => tell(failure(name)))
  if (Date.now() - (lastWords.get(name) ?? 0) < PATIENCE) return
  const hear = () => void lastWords.set(name, Date.now())
  hear()
  toast(`${name} ${t('Start downloading')}`)
  try {
    const saved = await saveByHost({ ...file, name: isStamped ? withTimeStamp(name) : name }, hear)
    toast(`${saved} ${t('Download successfully!')}`, 'success')
    return saved
  } catch (error) {
    tell(error as Error)
  } finally {
    lastWords.delete(name)
  }
}

/** What is fetched goes on without us: we see only its failure, and the end of what is posted. */
export async function saveByBrowser({ url, name, body }: DeviceFile) {
  if (!body) {
    fetchInFrame(url, name)
    return name
  }
  const headers = { 'content-type': 'application/json' }
  const response = await fetch(url, { method: 'POST', headers, body: JSON.stringify(body) })
  if (!response.ok) throw new Error(`Request failed with status code ${response.status}`)
  const given = /filename="?([^";]+)/.exec(response.headers.get('content-disposition') ?? '')?.[1]
  const saved = name || given || ''
  const address = URL.createObjectURL(await response.blob())
  clickLink(address, saved)
  setTimeout(() => URL.revokeObjectURL(address), 100)
  return saved
}

const FRAME_LIFE = 600_000 // ms: by then the box has begun to answer, and the browser goes on by itself

/** The box is another origin: by a link its refusal would take the place of the whole page, STOP included. */
function fetchInFrame(src: string, name: string) {
  const frame = Object.assign(document.createElement('iframe'), { src, hidden: true })
  // A file is saved, and only a refusal is shown.
  frame.addEventListener('load', () => {
    frame.remove()
    toast(failure(name).message, 'error')
  })
  document.body.append(frame)
  setTimeout(() => frame.remove(), FRAME_LIFE)
}

function clickLink(href: string, download: string) {
  Object.assign(document.createElement('a'), { href, download }).click()
}

/** Some downloads the host starts by itself. */
JsBridge.registerMethod<{ fileName?: string; result?: boolean }>(
  'androidDownloadResToast',
  ({ fileName, result }) => {
    if (!fileName) return
    const isDone = result !== false
    const outcome = t(isDone ? 'Download successfully!' : 'Download aborted!')
    toast(`${fileName} ${outcome}`, isDone ? 'success' : 'warning')
  },
)
