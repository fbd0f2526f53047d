import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { cameraApi } from '@/shared/paths'

/** Takes one when the component is shown, and another at each `reload`. Call it in `setup`. */
export const usePhoto = (order: { id: string; needBoundingBox?: boolean }) =>
  useLoaded((signal) => $service(cameraApi.takePhoto, 'post', order, { signal }))
