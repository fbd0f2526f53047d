/*
 * Holds the table of simulated cameras and derives from it what else the box needs: brand list,
 * network devices, thumbnails and driver lookups. A new entry in the table therefore reaches the
 * page's catalogue, the devices and the picture files without further edits. The lookups go by
 * brand and driver together and also serve the routes, which use them to accept or refuse a
 * driver.
 */
import { CUSTOM_BRAND, OWN_KIND } from '@/shared/robot/cameras'
import type { CameraBrandEntry, CameraConfig, PoseReferenceType } from '@/shared/wire/cameras'

// Invented cameras. One of each stands in the cell, named like its driver.

interface Model {
  brand: string
  driver: string
  name: string
  poseReferenceType: PoseReferenceType
  expandType: string
  ip: string
  port: number
  colour: string
  lenses: number
}

/**
 * `satisfies` checks each entry but keeps the literal keys, so `keyof typeof MODELS` in the
 * records admits just these three.
 */
export const MODELS = {
  own: {
    brand: 'Vuro',
    driver: 'vuro-eye',
    name: 'Vuro Eye',
    poseReferenceType: 'Absolute',
    expandType: OWN_KIND,
    ip: '192.168.1.70',
    port: 5700,
    colour: '#e8762c',
    lenses: 1,
  },
  absolute: {
    brand: 'Spähwerk',
    driver: 'sw-300',
    name: 'SW-300',
    poseReferenceType: 'Absolute',
    expandType: '',
    ip: '192.168.1.71',
    port: 3000,
    colour: '#3f7fbf',
    lenses: 2,
  },
  relative: {
    brand: 'Spähwerk',
    driver: 'sw-100',
    name: 'SW-100',
    poseReferenceType: 'Relative',
    expandType: '',
    ip: '192.168.1.72',
    port: 3000,
    colour: '#4d9a6a',
    lenses: 1,
  },
} satisfies Record<string, Model>
const all: Model[] = Object.values(MODELS)

type Driven = Pick<CameraConfig, 'brand' | 'driver'>

/**
 * Undefined unless brand and driver both match one entry; the update route takes that as an
 * unknown driver.
 */
export const modelOf = ({ brand, driver }: Driven) =>
  all.find((model) => model.brand === brand && model.driver === driver)

/** A driver file is never loaded: it counts as one that tells poses. */
export const referenceTypeOf = (camera: Driven) =>
  camera.brand === CUSTOM_BRAND && camera.driver
    ? 'Absolute'
    : (modelOf(camera)?.poseReferenceType ?? '')

export const DEVICES = all.map(({ name, ip, port }) => ({ name, ip, port }))

/**
 * Used for the link in the catalogue and for the file's key, so that the two can't drift apart.
 */
const thumbOf = ({ driver }: Model) => `camera-${driver}.svg`

/**
 * The Set keeps the first occurrence of each brand, so three models make two entries, and Spähwerk
 * lists SW-300 before SW-100.
 */
export const CATALOGUE: CameraBrandEntry[] = [...new Set(all.map(({ brand }) => brand))].map(
  (brand) => ({
    brand,
    brandDisPlayName: brand,
    drivers: all
      .filter((model) => model.brand === brand)
      .map((model) => ({
        id: model.driver,
        driverDisPlayName: model.name,
        thumb: thumbOf(model),
        brand,
      })),
  }),
)

function pictureOf({ colour, lenses }: Model) {
  // One lens gives a body 110 wide with its glass at 0; two give 160 with glasses at -35 and 35. A
  // third would need 210, more than the 200 of the viewBox.
  const width = 60 + 50 * lenses
  const glasses = Array.from({ length: lenses }, (_, index) => {
    const x = 70 * (index - (lenses - 1) / 2)
    return `<circle cx="${x}" r="24" fill="#14171c" stroke="${colour}" stroke-width="4"/><circle cx="${x}" r="11" fill="#35507a"/><circle cx="${x - 4}" cy="-4" r="3" fill="#dfe8f5"/>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-100 -70 200 140"><rect x="-22" y="-54" width="44" height="18" rx="3" fill="#9aa3ad"/><rect x="${-width / 2}" y="-40" width="${width}" height="80" rx="12" fill="#454c57" stroke="#9aa3ad"/>${glasses.join('')}</svg>`
}

export const catalogueFiles = () =>
  Object.fromEntries(all.map((model) => [thumbOf(model), pictureOf(model)]))
