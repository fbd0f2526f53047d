import { $service } from '@/link/api/service'
import { visualLocalizationApi } from '@/shared/paths'

const SIZE = { width: 400, height: 400 }

/** As the localisation service sends it, and as a node stores it. It may be empty. */
export const takePicture = (options?: { signal: AbortSignal }) =>
  $service(visualLocalizationApi.getPicture, 'get', SIZE, options)

/** That service writes "&" for "=". */
export const sourceOf = (picture: string) => picture.replaceAll('&', '=')
