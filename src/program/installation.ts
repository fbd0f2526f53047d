import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { currentConnection } from '@/link/connection/connection'
import { loadOperational } from '@/link/connection/loads'
import { powerOffAndWait } from '@/link/power/power'
import { reloadSceneModels } from '@/link/installation/scene-models'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { mayReplaceInstallation } from '@/link/installation/current'
import { RobotPoweredModeType } from '@/shared/robot/constants'
import { cutEnding, folderOf } from '@/shared/formats/file-names'
import { fileApi, safetyApplyApi } from '@/shared/paths'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { t } from '@/texts'
import type { FileRef, FileSession } from './session'
import { copyToBox } from './upload'

const type = 'INSTALLATION'

/**
 * A powered arm keeps its safety settings. Before others are loaded the operator has it powered off, or stays with
 * those in force. False: don't load.
 */
export async function mayChangeSafety({ name: fileName, path }: FileRef) {
  if (!RobotPoweredModeType.includes(state.data.robotStatusNow)) return true
  let isSame: unknown
  try {
    isSame = await $service(safetyApplyApi.checkCrc, 'post', { fileName, path })
  } catch {
    return false // it has told why
  }
  if (isSame === true || isSame === 1) return true

  const answer = await ask({
    title: t('Warning'),
    type: 'warning',
    text: t('If you continue to operate, the robot will be powered off. Do you want to continue?'),
    buttons: { cancel: t('Cancel'), go: t('Continue') },
  })
  if (answer !== 'go') return false
  if (!(await powerOffAndWait())) {
    void tell(t('PowerOff failure!'))
    return false
  }
  writeLog('主动调用getRuntimeMachine().abort()停止程序运行，原因为：加载文件 /api/file/load')
  return true
}

/** The open installation. It may be changed by the screens that set it up. */
export const installation: FileSession = {
  get file() {
    return { name: state.data.cacheinstallationName, path: '' }
  },
  get isUnsaved() {
    return state.data.installationDataIsChange || state.data.installationSafetyIsChange
  },

  async open(file) {
    if (!(await mayChangeSafety(file))) return false
    const load = $service(
      fileApi.loadFile,
      'post',
      { ...file, type, loadType: 'mainPro' },
      fileWork(3),
    )
    if (!(await showProgress(mayReplaceInstallation(load)))) return false

    dispatch('data/cacheinstallationName', cutEnding(file.name, '.ins'))
    dispatch('data/installationDataIsChange', false)
    dispatch('data/installationSafetyIsChange', false)
    emit('insLimitIsChange')
    void reloadSceneModels()
    loadOperational(currentConnection()).catch(() => {}) // it ends with the connection
    return true
  },

  async upload(file) {
    const copy = await showProgress(copyToBox(file, type))
    if (!copy) return false
    return this.open({ name: copy.fileName + copy.fileSuffix, path: folderOf(copy.filePath) })
  },

  async save(as) {
    const written = writeInstallation(as).then(() => true)
    return (await showProgress(written, savingTexts())) ?? false
  },
}

/** Writes it into its file, or into another one. */
export async function writeInstallation(as?: FileRef) {
  const { name, path } = as ?? { name: state.data.cacheinstallationName, path: undefined }
  await $service(fileApi.saveFile, 'post', { name, path, type, program: '' }, fileWork(1))
  dispatch('data/cacheinstallationName', name)
  dispatch('data/installationDataIsChange', false)
}

/** A program is saved together with its installation. */
export const saveInstallation = async () =>
  !state.data.installationDataIsChange || installation.save()
