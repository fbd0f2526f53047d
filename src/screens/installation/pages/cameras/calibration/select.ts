import { tell } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { cameraApi } from '@/shared/paths'
import { t } from '@/texts'

export const tellFailed = (text: string) =>
  void tell(text, { title: t('Calibration Failed'), button: t('Confirm') })

/** Whether the box will calibrate this camera. The operator is told when not. */
export async function selectForCalibration(id: string, signal?: AbortSignal) {
  if (await $service(cameraApi.selectCameraCalib, 'post', { id }, { signal })) return true
  tellFailed(t('Camera status abnormal. Please check the camera first.'))
  return false
}
