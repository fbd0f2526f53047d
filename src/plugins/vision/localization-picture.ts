import { $service } from '@/link/api/service'
import { visualLocalizationApi } from '@/shared/paths'

const SIZE = { width: 400, height: 400 }

/** The picture as the localisation service sends it, and as a node stores it. It may be empty. */
export const takePicture = (options?: { signal: AbortSignal }) =>
  $service(visualLocalizationApi.getPicture, 'get', SIZE, options)

/** The localisation service writes "&" for "=". */
export const sourceOf = (picture: string) => picture.replaceAll('&', '=')
