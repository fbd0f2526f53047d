import { watch } from 'vue'
import { Failure, savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { noteSoleUse } from '@/link/connection/sole-use'
import {
  isInstallationNamed,
  mayReplaceInstallation,
  renameInstallation,
} from '@/link/installation/current'
import { fileApi } from '@/shared/paths'
import { dispatch, state } from '@/store'
import { installationChanges } from '@/store/data/installation'
import { emit } from '@/store/bus'
import { mayEditWhileRunning } from './may-edit'
import type { FileRef, FileSession } from './session'
import { showInstallation } from './show-installation'
import { placeInBox } from './upload'
import { openFilesKnown, replacing } from './what-is-open'

const type = 'INSTALLATION'

/**
 * What another tablet has changed is in the box, and maybe in no file. So the installation counts as saved only after it
 * was opened or saved here, and until the link is lost.
 */
let isKnownAsSaved = false
watch(
  () => [state.ipConnect.backendWsRes, state.ipConnect.selectRobotArmIndex],
  () => (isKnownAsSaved = false),
  { flush: 'sync' },
)

function noteSaved() {
  isKnownAsSaved = true
  noteSoleUse()
}

/** The open installation. It may be changed by the screens that set it up. */
export const installation: FileSession & { create(keepsSafety: boolean): Promise<boolean> } = {
  get file() {
    return { name: state.data.cacheinstallationName, path: '' }
  },
  get isUnsaved() {
    return state.data.installationDataIsChange || state.data.installationSafetyIsChange
  },

  async open(file) {
    const { mayChangeSafety } = await import('./safety-change') // not in the first load
    if (!(await mayEditWhileRunning('installation')) || !(await mayChangeSafety(file))) return false
    const load = $service(
      fileApi.loadFile,
      'post',
      { ...file, type, loadType: 'mainPro' },
      fileWork(3),
    )
    if (!(await showProgress(mayReplaceInstallation(replacing(load))))) return false

    showInstallation(file.name)
    noteSaved()
    emit('insLimitIsChange')
    return true
  },

  async create(keepSafetyConfig) {
    const made = $service(fileApi.newFile, 'post', { type, keepSafetyConfig })
    const name = await showProgress(mayReplaceInstallation(replacing(made)))
    if (name === undefined) return false

    showInstallation(name)
    dispatch('data/installationDataIsChange', true) // it has no file yet
    dispatch('data/isTempProgram', true) // a program names its installation
    return true
  },

  async upload(file) {
    const copy = await showProgress(placeInBox(file, type))
    return !!copy && this.open(copy)
  },

  async save(as) {
    const written = writeInstallation(as).then(() => true)
    return (await showProgress(written, savingTexts())) ?? false
  },
}

/** Writes it into its file, or into another one. */
export async function writeInstallation(as?: FileRef) {
  const { cacheinstallationName: open } = state.data
  const { count } = installationChanges
  await openFilesKnown()
  if (state.data.cacheinstallationName !== open) throw new Failure() // another one would replace its file
  const { name, path } = as ?? { name: open, path: undefined }
  const saved = $service(fileApi.saveFile, 'post', { name, path, type, program: '' }, fileWork(1))
  await (as ? replacing(saved) : saved)
  if (as) renameInstallation(name) // a save beside a run may end after another one was opened
  if (installationChanges.count === count) dispatch('data/installationDataIsChange', false)
  noteSaved()
}

export const isInstallationSaved = () =>
  !state.data.installationDataIsChange && (isKnownAsSaved || !isInstallationNamed())

/** A program is saved together with its installation. */
export const saveInstallation = async () => isInstallationSaved() || installation.save()
