import { computed, shallowRef } from 'vue'
import { tell } from '@/kit/ask'
import { loadable } from '@/kit/loaded'
import { showRefusal } from '@/link/api/replies'
import { $request } from '@/link/api/request'
import { folderAbove } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { FileList, FileListRequest } from '@/shared/wire/files'
import { t } from '@/texts'

const NO_FOLDER = 6001
const ANY = 'All'
const NOTHING: FileList = { fileList: [], location: '', parentDir: null }

/** Goes through the folders of the box, and back again. `type` is what it lists. */
export function useFolders(type: () => string) {
  const list = shallowRef(NOTHING)
  const listing = loadable((signal, request: FileListRequest) =>
    $request(fileApi.getFileList, 'get', request, { signal, silent: 'refusal' }),
  )
  const steps = shallowRef<Partial<FileListRequest>[]>([])
  const at = shallowRef(0)

  /** Gives whether it was shown; the list before stays otherwise. */
  async function show(request: Partial<FileListRequest> = {}) {
    const reply = await listing.reload({ type: type(), ...request })
    if (reply?.code === 200) list.value = reply.data!
    else if (reply?.code === NO_FOLDER && request.type !== ANY) await startAgain()
    else if (reply) showRefusal(reply)
    return reply?.code === 200
  }

  /** Without a folder the box chooses one. */
  async function start(request?: Partial<FileListRequest>) {
    if (!(await show(request))) return
    steps.value = [{ location: list.value.location }]
    at.value = 0
  }

  function startAgain() {
    void tell(t('file does not exist'))
    return start({ type: ANY })
  }

  async function go(request: Partial<FileListRequest>) {
    if (!(await show(request))) return
    // What lies ahead stays within reach of "next".
    const step = { ...request, name: undefined, location: list.value.location }
    steps.value = steps.value.toSpliced(++at.value, 1, step)
  }

  async function turn(by: 1 | -1) {
    if (await show(steps.value[at.value + by])) at.value += by
  }

  return {
    list,
    /** The list is that of the folder which was asked for last: only then may anything be done with it. */
    isListed: computed(() => !listing.loading && list.value !== NOTHING),
    start,
    show,
    refresh: () => show({ location: list.value.location }),
    open: (name: string) => go({ name, location: list.value.location }),
    go,
    up: () => go({ location: folderAbove(list.value.location) }),
    back: () => turn(-1),
    next: () => turn(1),
    canGo: computed(() => ({
      back: at.value > 0,
      next: at.value < steps.value.length - 1,
      up: list.value.parentDir !== null,
    })),
  }
}
