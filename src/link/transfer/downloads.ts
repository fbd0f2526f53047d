import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { ApiPath, MethodOf } from '@/shared/wire/api'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { durationText } from '@/texts/duration'
import { PATIENCE, saveByBrowser, saveByHost, withTimeStamp } from './save-file'
import type { DeviceFile, Progress } from './save-file'
import { $service } from '../api/service'
import { followWork } from '../api/work'
import { currentBox } from '../connection/connection'

declare global {
  interface BusEvents {
    /** Every step of a task that brings files somewhere, for those who show it. */
    download: { step: DownloadStep; task: DownloadTask; error?: Error }
  }
}

type Stage = 'compress' | 'download'
export type DownloadStep =
  | `${Stage}${'Start' | 'Started' | 'Progress' | 'Complete' | 'Error'}`
  | 'androidDownloadStart'
  | `task${'Created' | 'Error' | 'Cancelled'}`

type Endpoint = { [Path in ApiPath]: { url: Path; method: MethodOf<Path> } }[ApiPath] & {
  data?: object
  timeout?: number
}

/** Work of the backend: started with one request, followed with others. */
interface BackendJob {
  start: Endpoint
  /** Its answers hold `percent`; below 0 it means failure. */
  poll: Endpoint
  /** A look that fails doesn't end the work: it is made again. */
  asksAgain?: boolean
}

interface Notice {
  text?: string
  title?: string
  type?: 'success' | 'warning' | 'error' | 'info'
  duration?: number
  /** Without the name of the file before it. */
  isBare?: boolean
  /** Asked when it is due. */
  isWanted?(): boolean
}

/** What is left out is not done: the backend packs files, brings them somewhere, or this device keeps one. */
export interface DownloadTaskConfig {
  compress?: BackendJob
  transfer?: BackendJob
  /** Is given the backend's name of what was packed. */
  device?(archive: string): Omit<DeviceFile, 'name'>
  outputName?: string
  /** Whether this device adds the time to the file's name. */
  isStamped?: boolean
  /** What belongs to the task once the file has arrived. */
  finish?(): Promise<unknown>
  /** Is told each step, before the operator is. */
  hear?(step: DownloadStep, task: DownloadTask): void

  // what the operator is told
  uiConfig?: { name?: string; warnsToStay?: boolean }
  compressErrorMsgData?: Notice
  downloadErrorMsgData?: Notice
  downloadSuccMsgData?: Notice
  downloadNotifyData?: Notice
  insertDoneLogData?: Notice
}

export interface DownloadTask {
  status: 'pending' | 'compressing' | 'downloading' | 'completed' | 'failed' | 'cancelled'
  config: DownloadTaskConfig
  data: {
    /** As the backend calls the file. */
    tempFileName: string
    outputName: string
    /** As this device calls it. */
    outputFileName: string
  }
  /** In percent, and the time left as a text. */
  progress: { compress: number; download: number; remainingTime: string }
  error?: string
  /** The operator has heard of the failure. */
  errorHandled: boolean
}

const MOST = 3
const LOOK_EVERY = 1000 // ms

const running = new Map<DownloadTask, AbortController>()

function checkPlace() {
  if (running.size >= MOST) throw new Error(`Maximum concurrent downloads exceeded (${MOST})`)
}

export function createTask(config: DownloadTaskConfig) {
  checkPlace()
  const task: DownloadTask = {
    status: 'pending',
    config,
    data: { tempFileName: '', outputName: config.outputName ?? '', outputFileName: '' },
    progress: { compress: 0, download: 0, remainingTime: '' },
    errorHandled: false,
  }
  tell(task, 'taskCreated')
  return task
}

/** Gives whether all went well. The task ends without a word when the box is left, and outlasts a change of arm. */
export async function startTask(task: DownloadTask) {
  checkPlace()
  const life = new AbortController()
  running.set(task, life)
  const { compress, transfer, device, finish } = task.config
  const signal = AbortSignal.any([life.signal, currentBox().signal])
  try {
    if (compress) await followJob(task, 'compress', compress, signal)
    if (transfer) await followJob(task, 'download', transfer, signal)
    if (device) {
      const file = { ...device(task.data.tempFileName), name: nameOnDevice(task) }
      task.data.outputFileName = await saveOnDevice(task, file, signal)
    }
    await finish?.()
    signal.throwIfAborted()
    task.status = 'completed'
    tell(task, 'downloadComplete')
    return true
  } catch (error) {
    if (signal.aborted) task.status = 'cancelled'
    else fail(task, error as Error)
    return false
  } finally {
    running.delete(task)
    life.abort()
  }
}

export function cancelTask(task: DownloadTask) {
  task.status = 'cancelled'
  running.get(task)?.abort(new Handled('Download cancelled'))
  tell(task, 'taskCancelled')
}

function tell(task: DownloadTask, step: DownloadStep, error?: Error) {
  task.config.hear?.(step, task)
  emit('download', { step, task, error })
}

/** The name may come from the box, and must not lead out of the folder. */
function nameOnDevice({ data, config }: DownloadTask) {
  const name = data.outputName.replace(/^[^]*[/\\]/, '')
  return config.isStamped ? withTimeStamp(name) : name
}

function fail(task: DownloadTask, error: Error) {
  const step = task.status === 'compressing' ? 'compressError' : 'downloadError'
  writeLog(String(error), { level: 'ERROR', module: 'DownloadManager', caller: step })
  Object.assign(task, { status: 'failed', error: error.message })
  tell(task, step, error)
  tell(task, 'taskError', error)
}

async function followJob(task: DownloadTask, stage: Stage, job: BackendJob, signal: AbortSignal) {
  const { data, progress } = task
  task.status = stage === 'compress' ? 'compressing' : 'downloading'
  tell(task, `${stage}Start`)
  const packed = data.tempFileName
    ? { realFileName: data.tempFileName, outputName: data.outputName }
    : {}
  const file = await call<string | { realFileName: string }>(job.start, packed, signal)
  data.tempFileName = typeof file === 'string' ? file : file.realFileName
  if (stage === 'download') data.outputName ||= data.tempFileName
  tell(task, `${stage}Started`)

  async function look() {
    const named = { realFileName: data.tempFileName }
    const answer = await call<Record<string, number>>(job.poll, named, signal)
    progress[stage] = answer.percent
    if (stage === 'download' && answer.time) progress.remainingTime = durationText(answer.time)
    tell(task, `${stage}Progress`)
    return progress[stage]
  }
  const isDone = await followWork(job.asksAgain ? () => look().catch(() => 0) : look, signal)
  if (!isDone) throw new Error(`${stage} failed`)
  if (stage === 'compress') tell(task, 'compressComplete')
}

async function call<Answer>(
  { url, method, data, timeout }: Endpoint,
  more: object,
  signal: AbortSignal,
) {
  if (!state.ipConnect.backendWsRes) throw new Error('Backend connection lost')
  const ask = $service as (...call: unknown[]) => Promise<unknown> // the body is put together only here
  const options = { timeout, signal, outlastsConnection: true }
  const answer = await ask(url, method, { ...data, ...more }, options)
  if (!answer) throw new Error('API call failed: no result')
  return answer as Answer
}

/** Hands the file to this device. A host that says nothing about it for too long has failed. */
async function saveOnDevice(task: DownloadTask, device: DeviceFile, signal: AbortSignal) {
  task.status = 'downloading'
  if (!JsBridge.isPresent) {
    tell(task, 'downloadStart')
    return saveByBrowser(device)
  }

  tell(task, 'androidDownloadStart')
  let lastWord = Date.now()
  const hear = ({ percent, secondsLeft }: Progress) => {
    lastWord = Date.now()
    task.progress.download = percent
    if (secondsLeft) task.progress.remainingTime = durationText(secondsLeft)
    tell(task, 'downloadProgress')
  }
  const silence = async () => {
    while (Date.now() - lastWord < PATIENCE) await pause(LOOK_EVERY, signal)
    throw new Error('Android download callback timeout')
  }
  return Promise.race([saveByHost(device, hear, signal), silence()])
}
