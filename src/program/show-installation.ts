import { currentArm } from '@/link/connection/connection'
import { loadOperational } from '@/link/connection/loads'
import { learnInstallation } from '@/link/installation/current'
import { reloadSceneModels } from '@/link/installation/scene-models'
import { $service } from '@/link/api/service'
import { cutEnding } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import { dispatch, state } from '@/store'

/** Another installation has taken the place of the open one. False: it is the first that the page learns of. */
export function showInstallation(file: string) {
  const isOther = learnInstallation(cutEnding(file, '.ins'))
  dispatch('data/installationDataIsChange', false)
  dispatch('data/installationSafetyIsChange', false)
  void reloadSceneModels()
  loadOperational(currentArm()).catch(() => {}) // it ends with the connection
  return isOther
}

/** One that has no file, or none any more, is still to be saved. */
export async function noteMissingFile() {
  const request = { fileName: state.data.cacheinstallationName, fileType: 'INSTALLATION' }
  const exists = await $service(fileApi.isExistFile, 'post', request).catch(() => 0)
  if (exists !== 1) dispatch('data/installationDataIsChange', true)
}
