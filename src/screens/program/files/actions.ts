import { openProgramOfDevice } from '@/files/from-device'
import {
  openProgram,
  saveProgram,
  saveProgramAs,
  saveUnsaved,
  tellUnconfirmed,
} from '@/files/open-and-save'
import { tell } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { untilEndOf } from '@/kit/owner'
import { beginAction } from '@/link/actions'
import { $service } from '@/link/api/service'
import { stopProgram } from '@/link/motion/stop-program'
import { editor } from '@/program/editor'
import { mayEditWhileRunning } from '@/program/may-edit'
import { programTree } from '@/program/open-tree'
import { program } from '@/program/session'
import { fileApi } from '@/shared/paths'
import { backendSupportProgramTree } from '@/store/getters'
import { t } from '@/texts'
import { isAsking, ways } from '../ways'
import FileInfo from './FileInfo.vue'

/** Before another program comes, a tree is saved into its file; a document asks for a name. */
const saveFirst = (isLast: boolean) => () =>
  (backendSupportProgramTree.value ? saveProgram : saveProgramAs)(isLast)

const ACTIONS = {
  async create() {
    if (ways().stopsForFiles && !(await stopProgram('New file.'))) return
    if (await saveUnsaved('program', saveFirst(true))) await program().create()
  },
  open: async () => (await saveUnsaved('program', saveFirst(false))) && openProgram(),
  async upload() {
    if ((await openProgramOfDevice(saveFirst(false))) && ways().tellsUpload)
      await tell(t('The file has been loaded'), { type: 'success' })
  },
  save() {
    tellUnconfirmed()
    return saveProgram()
  },
  async saveAs() {
    tellUnconfirmed()
    if ((await saveProgramAs()) && ways().stopsForFiles) await stopProgram('Save file.')
  },
}

/** The save under way, and how long its program is open: another one is saved by itself. */
let saving: { life: AbortSignal; end: Promise<unknown> } | undefined

/** No action: it is meant for the open program, whatever is tapped next. */
async function saveSettled(life: AbortSignal) {
  await editor().settled()
  life.throwIfAborted()
  await ACTIONS.save()
}

function save() {
  const life = untilEndOf('program')
  if (saving?.life === life) return saving.end
  const own = { life, end: saveSettled(life) }
  const forget = () => void (saving === own && (saving = undefined))
  own.end.then(forget, forget)
  saving = own
  return own.end
}

export async function doWithFile(action: keyof typeof ACTIONS) {
  if (ways().asksBeforeFiles && isAsking.value) return void mayEditWhileRunning()
  if (action === 'save') return save()
  await beginAction(async (action) => {
    await editor().settled() // an edit on its way counts as unsaved
    await saving?.end
    action.signal.throwIfAborted()
  })
  await ACTIONS[action]()
}

export async function showFileInfo() {
  const { name } = program().file
  const info = backendSupportProgramTree.value
    ? programTree.value
    : await $service(fileApi.programFileInfo, 'post', { name })
  if (info) await openDialog(FileInfo, { name, info })
}
