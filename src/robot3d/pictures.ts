import { useScope } from '@/kit/scope'

/** The last picture that a robot view took. */
const ScreenshotHelper = {
  /** A JPEG as a data URL. */
  imgBase64: null as string | null,
  /** When it was taken, in ms. */
  modelImgId: 0,
}

/** Gives the way to what is pictured from now on: empty where there was no 3D view. */
export function nextPicture() {
  const { modelImgId } = ScreenshotHelper
  return () => (ScreenshotHelper.modelImgId !== modelImgId && ScreenshotHelper.imgBase64) || ''
}

interface PictureRequest {
  joints: readonly number[]
  onPicture?: (image: string) => void
}

declare global {
  interface BusEvents {
    /** Every robot view pictures the arm with these joints; an empty list forgets the last picture. */
    printscreen: PictureRequest
  }
}

/** `shoot` gives nothing while there is no arm: then the last request waits for `answerWaiting`. */
export function usePictures(
  shoot: (joints?: readonly number[]) => string | undefined,
  onPicture: () => void,
) {
  let waiting: PictureRequest | undefined

  function take(joints?: readonly number[]) {
    const image = shoot(joints)
    if (!image) return undefined
    ScreenshotHelper.imgBase64 = image
    ScreenshotHelper.modelImgId = Date.now()
    onPicture()
    return image
  }

  function answer(request: PictureRequest) {
    if (!request.joints.length) {
      ScreenshotHelper.imgBase64 = null
      return
    }
    const image = take(request.joints)
    waiting = image ? undefined : request
    if (image) request.onPicture?.(image)
  }

  useScope().on('printscreen', answer, { whileHidden: true })
  return { take, answerWaiting: () => waiting && answer(waiting) }
}
