import { shallowReactive, shallowRef } from 'vue'
import { writeLog } from '@/host/log'
import { CHUNK_SIZE, LARGEST_UPLOAD } from '@/shared/formats/packages'
import { updateApi } from '@/shared/paths'
import { Handled, isHandled } from '@/shared/waiting/handled'
import { duringLongRequest } from '../api/long-requests'
import { $service } from '../api/service'
import { currentArm } from '../connection/connection'

const CHUNKS_AT_ONCE = 3
const TIMEOUT = 1_000_000 // ms
const DONE_SHOWN = 3000 // ms

export interface Upload {
  name: string
  phase: 'digest' | 'sending' | 'done' | 'failed'
  percent: number
  /** Gives it up, or takes it out of sight when it is over. */
  close(): void
}

/** The upload that runs or has just ended. It goes on whatever screen is shown, and ends with the connection. */
export const upload = shallowRef<Upload>()

/** Sends a file to the control box, which puts it where its kind belongs. Gives whether it has arrived. */
export async function uploadFile(file: File) {
  upload.value?.close()
  const life = new AbortController()
  const { signal } = life
  const own = shallowReactive<Upload>({
    name: file.name,
    phase: 'sending',
    percent: 0,
    close() {
      life.abort(new Handled('The upload was closed'))
      if (upload.value === own) upload.value = undefined
    },
  })
  upload.value = own
  currentArm().signal.addEventListener('abort', own.close, { signal })

  try {
    if (file.size > LARGEST_UPLOAD) await sendInChunks(file, own, signal)
    else await send(formOf(file, file.name), (percent) => (own.percent = percent), signal)
    Object.assign(own, { phase: 'done', percent: 100 })
    setTimeout(own.close, DONE_SHOWN)
    return true
  } catch (error) {
    if (!isHandled(error)) writeLog(`${file.name} not uploaded: ${error}`, { level: 'ERROR' })
    own.phase = 'failed'
    return false
  }
}

function formOf(content: Blob, name: string, fields: Record<string, string> = {}) {
  const form = new FormData()
  form.set('file', content, name)
  for (const field of Object.entries(fields)) form.set(...field)
  return form
}

const send = (form: FormData, onUploadProgress: (percent: number) => void, signal: AbortSignal) =>
  $service(updateApi.uploadLoacl, 'post', form, {
    signal,
    onUploadProgress,
    timeout: TIMEOUT,
    isDone: ({ code }) => code === 200 || code === 201,
  })

/** The box knows the chunks by the file's digest, so a second try sends only those that it lacks. */
async function sendInChunks(file: File, shown: Upload, signal: AbortSignal) {
  shown.phase = 'digest'
  const { digestOf } = await import('./digest')
  const md5 = await digestOf(file, (percent) => (shown.percent = percent), signal)
  // A file that is there already is sent all the same: the box doesn't tell under which name it has it.
  const { chunkIds } = await $service(updateApi.fileExists, 'post', { md5 }, { signal })

  const count = Math.ceil(file.size / CHUNK_SIZE)
  const percents = Array.from({ length: count }, (_, index): number =>
    chunkIds?.includes(String(index)) ? 100 : 0,
  )
  const showSum = () => {
    shown.percent = Math.min(99, Math.floor(percents.reduce((sum, one) => sum + one) / count))
  }
  function sendChunk(index: number) {
    const chunk = file.slice(index * CHUNK_SIZE, (index + 1) * CHUNK_SIZE)
    const fields = { name: file.name, timestamp: String(Date.now()) }
    const hear = (percent: number) => {
      percents[index] = percent
      showSum()
    }
    return send(formOf(chunk, `${md5}-${index}`, fields), hear, signal)
  }

  shown.phase = 'sending'
  showSum()
  const missing = [...percents.keys()].filter((index) => !percents[index])
  const merge = () => $service(updateApi.concatFile, 'post', { name: file.name, md5 }, { signal })
  await duringLongRequest(asyncPool(CHUNKS_AT_ONCE, missing, sendChunk).then(merge))
}

/** After a failure nothing more is started, and it rejects when what was running has ended. */
async function asyncPool<Item>(
  limit: number,
  items: Item[],
  work: (item: Item) => Promise<unknown>,
) {
  const waiting = [...items]
  const failures: unknown[] = []
  async function worker() {
    while (waiting.length && !failures.length)
      await work(waiting.shift()!).catch((error) => failures.push(error))
  }
  await Promise.all(Array.from({ length: limit }, worker))
  if (failures.length) throw failures[0]
}
