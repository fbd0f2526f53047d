import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { cutEnding, folderOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'

type Type = 'PROGRAM' | 'INSTALLATION' | 'SCRIPT'

/** A file of this device on its way into the box. Its name travels without the ending: that goes with the type. */
function uploadForm(file: File, type: Type, loadType?: 'subPro') {
  const form = new FormData()
  form.set('file', file)
  form.set('name', file.name.replace(/\.[^.]*$/, ''))
  form.set('type', type)
  if (loadType) form.set('loadType', loadType)
  return form
}

/** Copies a file into the box, where it can be opened. */
export const copyToBox = (file: File, type: Type, loadType?: 'subPro') =>
  $service(fileApi.onlyUpload, 'post', uploadForm(file, type, loadType), fileWork(3))

/** Copies a file into the box, and gives where it lies there. */
export async function placeInBox(file: File, type: Type, loadType?: 'subPro') {
  const told = await copyToBox(file, type, loadType)
  return type === 'INSTALLATION'
    ? { name: `${cutEnding(told.fileName, '.ins')}.ins`, path: folderOf(told.filePath) }
    : { name: told.fileName + told.fileSuffix, path: told.relativePath }
}

/** For a document: the box keeps it, and answers as to a load. */
export const uploadAndLoad = (file: File, type: Type, loadType?: 'subPro') =>
  $service(fileApi.upLoadFile, 'post', uploadForm(file, type, loadType), fileWork(3))
