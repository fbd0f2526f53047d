import { onUnmounted, shallowRef } from 'vue'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods } from '@/host/methods'
import { pause } from '@/shared/waiting/pause'
import { htmlSource } from '@/store/getters'
import { useScope } from '../scope'

/** In a host's web view the device's own keyboard types texts. */
export const deviceTypes = JsBridge.isPresent

/** How much of the window's lower edge it covers, in px, where the window itself does not say so. */
export const coveredHeight = shallowRef(0)

const RISING = 700 // ms until it stands

/** A host of one edition has to tell where the device's keyboard ends, and when it closes. */
export async function followDeviceKeyboard(close: () => void) {
  if (!deviceTypes || htmlSource.value !== 'quiven') return
  const { signal } = useScope()
  onUnmounted(() => (coveredHeight.value = 0))

  const maker = JsBridgeMethods.deviceManufacturer().catch(() => undefined)
  await pause(RISING, signal)
  JsBridgeMethods.keyboardClose().then(
    () => signal.aborted || close(),
    () => {},
  )
  const { screenHeightPx, keyboardHeight } = await JsBridgeMethods.keyboardAdaptation()
  const makesRoom = (await maker)?.deviceManufacturerName === 'xiaomi'
  if (!signal.aborted && !makesRoom)
    coveredHeight.value = (keyboardHeight * innerHeight) / screenHeightPx
}
