import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { fileApi } from '@/shared/paths'

type Type = 'PROGRAM' | 'INSTALLATION'

/** A file of this device on its way into the box. Its name travels without the ending: that goes with the type. */
export function uploadForm(file: File, type: Type) {
  const form = new FormData()
  form.set('file', file)
  form.set('name', file.name.replace(/\.[^.]*$/, ''))
  form.set('type', type)
  return form
}

/** Copies it into the box, where it can be opened. */
export const copyToBox = (file: File, type: Type) =>
  $service(fileApi.onlyUpload, 'post', uploadForm(file, type), fileWork(3))
