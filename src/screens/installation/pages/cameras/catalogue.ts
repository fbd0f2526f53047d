/*
 * Turns the box's catalogue of camera brands into choices for a form, and a camera into the record
 * that a request carries. A driver is only looked up within the brand of its camera, and the
 * custom brand has no drivers to choose from.
 */
import { CUSTOM_BRAND } from '@/shared/robot/cameras'
import type { CameraBrandEntry, CameraConfig, SentCamera } from '@/shared/wire/cameras'
import { t } from '@/texts'

type Catalogue = readonly CameraBrandEntry[]

export function brandOptions(catalogue: Catalogue) {
  const options = catalogue.map((entry) => ({ value: entry.brand, label: entry.brandDisPlayName }))
  if (options.some(({ value }) => value === CUSTOM_BRAND)) return options
  return [...options, { value: CUSTOM_BRAND, label: t('Custom Driver') }]
}

export const driversOf = (catalogue: Catalogue, { brand }: CameraConfig) =>
  (brand !== CUSTOM_BRAND && catalogue.find((entry) => entry.brand === brand)?.drivers) || []

export const driverOf = (catalogue: Catalogue, camera: CameraConfig) =>
  driversOf(catalogue, camera).find(({ id }) => id === camera.driver)

export function asSent(catalogue: Catalogue, camera: CameraConfig): SentCamera {
  const driverPath = camera.driver ?? ''
  // Without a match in the catalogue, as with the custom brand, the path itself is sent as the
  // name too.
  const driver = driverOf(catalogue, camera)?.driverDisPlayName ?? driverPath
  return { ...camera, driver, driverPath }
}
