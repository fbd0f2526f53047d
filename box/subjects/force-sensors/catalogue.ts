/*
 * Holds the table of RS485 sensor models and derives from it what a client can choose and see: a
 * tree of type, brand and model, and for each model an SVG picture and a URDF file. Both drawings
 * start from the same three stacked discs, so a changed radius or height shows in both. `fileOf`
 * names the files wherever they are published or referred to, which keeps the paths in step.
 */
import type { Rs485SensorCatalog, Rs485SensorSetting, Wrench } from '@/shared/wire/tool-io'
import { describeBodies } from '../../model/bodies'

/** A sensor for the RS485 port. Lengths in m. */
export interface Model {
  id: string
  /**
   * Has to be a key of BRANDS, so a model of an unknown brand fails to compile instead of losing
   * its colour and its place in the tree.
   */
  brand: keyof typeof BRANDS
  radius: number
  height: number
  range: Wrench
  /** What it reads with nothing on it. Only readings may use it. */
  bias: Wrench
}

const TYPE = { id: 'force-sensor', disPlayName: 'Six-axis force sensor' }
const BRANDS = {
  tensara: { name: 'Tensara', colour: '#2f6fd0' },
  lodrix: { name: 'Lodrix', colour: '#1f9d76' },
}
const STEEL = '#aab1bb'
const DARK = '#46505d'

// prettier-ignore
const MODELS: Model[] = [
  { id: 'TS-200', brand: 'tensara', radius: 0.04, height: 0.032, range: [200, 200, 400, 8, 8, 10], bias: [2.4, -1.7, 3.1, 0.12, -0.08, 0.05] },
  { id: 'TS-500', brand: 'tensara', radius: 0.046, height: 0.04, range: [500, 500, 900, 20, 20, 24], bias: [-3.2, 2.1, 4.6, -0.15, 0.11, 0.07] },
  { id: 'LX-100', brand: 'lodrix', radius: 0.036, height: 0.026, range: [100, 100, 200, 5, 5, 8], bias: [1.3, 0.9, -2.2, 0.04, 0.06, -0.03] },
]

/**
 * Type, brand and id must all match. A setting that fits no model gives undefined, which the
 * caller has to handle.
 */
export const modelOf = ({ type, brand, model }: Rs485SensorSetting) =>
  MODELS.find((one) => type === TYPE.id && one.brand === brand && one.id === model)

export const fileOf = ({ id }: Model, ending: 'svg' | 'urdf') => `sensors/${id}.${ending}`

const choiceOf = (model: Model) => ({
  id: model.id,
  disPlayName: model.id,
  thumb: fileOf(model, 'svg'),
  range: model.range,
})

export const catalogue: Rs485SensorCatalog = [
  {
    ...TYPE,
    children: Object.entries(BRANDS).map(([id, { name }]) => ({
      id,
      disPlayName: name,
      children: MODELS.filter(({ brand }) => brand === id).map(choiceOf),
    })),
  },
]

/** From the flange on: a foot, the housing in the brand's colour, and a flange of its own. */
const discsOf = ({ brand, radius, height }: Model) => [
  { radius, from: 0, to: 0.2 * height, colour: DARK },
  { radius: 1.03 * radius, from: 0.2 * height, to: 0.8 * height, colour: BRANDS[brand].colour },
  { radius: 0.85 * radius, from: 0.8 * height, to: height, colour: STEEL },
]

const describe = (model: Model) =>
  describeBodies(
    model.id,
    discsOf(model).map(({ radius, from, to, colour }) => ({
      at: [0, 0, (from + to) / 2],
      radius,
      length: to - from,
      colour,
    })),
  )

/** Seen from above at a slant, in mm. */
function picture(model: Model) {
  // The order from the foot up matters: each disc is painted over the lid of the one below it.
  const discs = discsOf(model).map(({ radius, from, to, colour }) => {
    // In SVG y grows downwards, so heights turn negative: the housing of a model 0.032 m high runs
    // from y = -6.4 to y = -25.6.
    const [r, foot, top] = [1000 * radius, -1000 * from, -1000 * to]
    const lid = `cy="${top}" rx="${r}" ry="${0.35 * r}"`
    return `<path d="M${-r} ${top}V${foot}a${r} ${0.35 * r} 0 0 0 ${2 * r} 0V${top}z" fill="${colour}"/>
      <ellipse ${lid} fill="${colour}"/><ellipse ${lid} fill="#fff" opacity=".3"/>`
  })
  // The holes sit at 0.6 of the radius, inside the top disc with its 0.85, and are flattened by
  // the same 0.35 as the lids.
  const [top, ring] = [-1000 * model.height, 600 * model.radius]
  const holes = [0, 1, 2, 3, 4, 5].map((hole) => {
    const angle = (hole * Math.PI) / 3
    return `<ellipse cx="${ring * Math.cos(angle)}" cy="${top + 0.35 * ring * Math.sin(angle)}" rx="2.6" ry="1" fill="${DARK}"/>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-60 -62 120 90">${discs.join('')}${holes.join('')}
    <ellipse cy="${top}" rx="10" ry="3.5" fill="${DARK}"/></svg>`
}

export const catalogueFiles = () =>
  Object.fromEntries(
    MODELS.flatMap((model) => [
      [fileOf(model, 'svg'), picture(model)],
      [fileOf(model, 'urdf'), describe(model)],
    ]),
  )
