/*
 * Holds the table of gripper models and derives the rest from it: the details of one model, the
 * tree of brands, series and models, and the files with 3D models and pictures. Bodies are
 * measured in m along z from the gripper's base; only the pictures turn this into mm. Whether a
 * model has `bodies` decides everywhere about its files: without them the paths are empty and no
 * file is made.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { DriveMode } from '@/shared/robot/grippers'
import type { GripperCatalogNode, GripperModelInfo } from '@/shared/wire/grippers'
import { describeBodies, type Body } from '../../model/bodies'

// Two brands that don't exist.

interface Model {
  id: string
  brand: string
  series: string
  /** The device ID that it is delivered with. */
  slaveId?: number
  /** From its base to where it holds a part, in m. */
  tip: number
  /** Without them it has no 3D model, no picture and no mount position. */
  bodies?: Body[]
  info: GripperModelInfo
}

const [DARK, STEEL, BLUE, ORANGE] = ['#454b54', '#aab1ba', '#2f6fb5', '#d9822b']

/**
 * Takes the ends along z and stores centre and length: from 0.08 to 0.1 gives a centre at 0.09 and
 * a length of 0.02.
 */
const disc = (from: number, to: number, radius: number, colour: string, x = 0): Body => ({
  at: [x, 0, (from + to) / 2],
  radius,
  length: to - from,
  colour,
})
/**
 * Half as deep as wide, but at least 0.02 m: a width of 0.08 gives a depth of 0.04, while a finger
 * of 0.01 gets 0.02.
 */
const block = (from: number, to: number, width: number, colour: string, x = 0): Body => ({
  at: [x, 0, (from + to) / 2],
  size: [width, Math.max(0.02, width / 2), to - from],
  colour,
})
/**
 * `apart` counts from the axis to the middle of each finger, so 0.04 puts the middles 0.08 m from
 * each other.
 */
const fingers = (from: number, to: number, apart: number) =>
  [-apart, apart].map((x) => block(from, to, 0.01, STEEL, x))

const FULL = [0, 1]
/**
 * Spread at the head of an `info`, so that a key after it wins, as where VC-1 turns
 * `enable_reset_id` off.
 */
const SMART = {
  enable_reset_id: true,
  enable_check_id: true,
  software_version_visible: true,
  position_visible: true,
  object_detection_visible: true,
}
const ELECTRIC = {
  ...SMART,
  drive_mode: DriveMode.fingers,
  velocity: FULL,
  velocity_visible: true,
  force_visible: true,
}

/**
 * An `id` must be unique: it is what `modelOf` searches by, and it names the files. The order here
 * is also that of the catalogue. The tip of a finger gripper lies a little short of the finger
 * ends (0.13 against 0.145 for PG-85), that of a suction gripper at the end of its cups.
 */
export const MODELS: Model[] = [
  {
    id: 'PG-85',
    brand: 'Klemmo',
    series: 'PG',
    slaveId: 1,
    tip: 0.13,
    bodies: [
      disc(0, 0.015, 0.034, STEEL),
      block(0.015, 0.075, 0.08, DARK),
      block(0.075, 0.09, 0.11, BLUE),
      ...fingers(0.09, 0.145, 0.04),
    ],
    info: { ...ELECTRIC, stroke: [0, 0.085], force: [10, 140], hardware_version_visible: true },
  },
  {
    id: 'PG-20',
    brand: 'Klemmo',
    series: 'PG',
    tip: 0.06,
    info: { ...ELECTRIC, stroke: [0, 0.02], force: [2, 40] },
  },
  {
    id: 'RG-50',
    brand: 'Klemmo',
    series: 'RG',
    slaveId: 1,
    tip: 0.15,
    bodies: [
      block(0, 0.08, 0.07, DARK),
      disc(0.08, 0.1, 0.03, BLUE),
      block(0.1, 0.118, 0.07, DARK),
      ...fingers(0.118, 0.16, 0.025),
    ],
    info: {
      ...ELECTRIC,
      stroke: [0, 0.05],
      force: [10, 100],
      angle: [0, 2 * Math.PI],
      r_velocity: FULL,
      torque: FULL,
      work_mode: [
        {
          id: 0,
          display_name: {
            en: 'Absolute',
            zh_CN: '绝对',
            zh_TW: '絕對',
            ja: '絶対',
            ko: '절대',
            ru: 'Абсолютный',
          },
        },
        {
          id: 1,
          display_name: {
            en: 'Relative',
            zh_CN: '相对',
            zh_TW: '相對',
            ja: '相対',
            ko: '상대',
            ru: 'Относительный',
          },
        },
      ],
      hardware_version_visible: true,
      angle_visible: true,
      r_velocity_visible: true,
      torque_visible: true,
      temperature_visible: true,
      voltage_visible: true,
    },
  },
  {
    id: 'VC-2',
    brand: 'Aerolift',
    series: 'VC',
    slaveId: 1,
    tip: 0.11,
    bodies: [
      disc(0, 0.07, 0.04, DARK),
      block(0.07, 0.08, 0.11, STEEL),
      ...[-0.035, 0.035].flatMap((x) => [
        disc(0.08, 0.1, 0.006, STEEL, x),
        disc(0.1, 0.11, 0.018, ORANGE, x),
      ]),
    ],
    info: {
      ...SMART,
      drive_mode: DriveMode.vacuum,
      stroke: [-80_000, 0],
      temperature_visible: true,
    },
  },
  {
    id: 'VC-1',
    brand: 'Aerolift',
    series: 'VC',
    slaveId: 9,
    tip: 0.09,
    bodies: [
      disc(0, 0.05, 0.032, DARK),
      disc(0.05, 0.078, 0.007, STEEL),
      disc(0.078, 0.09, 0.022, ORANGE),
    ],
    info: { ...SMART, drive_mode: DriveMode.vacuum, stroke: [-60_000, 0], enable_reset_id: false },
  },
]

/** In this work mode an angle counts from where the gripper stands. */
export const RELATIVE_MODE = 1

export const modelOf = (id: string) => MODELS.find((model) => model.id === id)

/**
 * The one place that makes the paths, so the catalogue, the details and the files themselves agree
 * on them.
 */
const filesOf = ({ id, bodies }: Model) => ({
  urdf: bodies ? `grippers/${id}.urdf` : '',
  thumb: bodies ? `grippers/${id}.svg` : '',
  support_mount_pose: !!bodies,
})

export function infoOf(id: string): GripperModelInfo | undefined {
  const model = modelOf(id)
  // Callers rely on undefined for an unknown model, for instance where no gripper has the wanted
  // name.
  if (!model) return undefined
  const { brand, series, info } = model
  const names = {
    display_brand: { en: brand },
    display_series: { en: series },
    display_name: { en: id },
  }
  // `info` comes last, so a key that a model sets there would win over a derived one.
  return { brand, series, ...names, ...filesOf(model), ...info }
}

const leafOf = (model: Model): GripperCatalogNode => ({
  id: model.id,
  displayName: model.id,
  mountPose: NO_OFFSET,
  slave_id: model.slaveId,
  enable_reset_id: model.info.enable_reset_id,
  enable_check_id: model.info.enable_check_id,
  ...filesOf(model),
})

/**
 * The set drops repeated names and keeps the order in which they first appear. `below` gets only
 * the models of its own group, so equal series names under two brands would stay apart.
 */
const grouped = (
  models: Model[],
  by: 'brand' | 'series',
  below: (some: Model[]) => GripperCatalogNode[],
) =>
  [...new Set(models.map((model) => model[by]))].map((id) => ({
    id,
    displayName: id,
    children: below(models.filter((model) => model[by] === id)),
  }))

/**
 * Gives Klemmo with PG (PG-85, PG-20) and RG (RG-50), then Aerolift with VC (VC-2, VC-1).
 */
export const CATALOGUE = grouped(MODELS, 'brand', (ofBrand) =>
  grouped(ofBrand, 'series', (ofSeries) => ofSeries.map(leafOf)),
)

/** From the front, hanging down, in mm. */
function pictureOf(bodies: Body[]) {
  // The z of a body becomes the y of the picture, which grows downwards, so the base is at the
  // top. A disc shows as a rectangle as wide as its diameter: the first one of PG-85 gets x -34, y
  // 0, width 68 and height 15.
  const shapes = bodies.map((body) => {
    const [width, , height] = 'size' in body ? body.size : [2 * body.radius, 0, body.length]
    const [x, y, w, h] = [body.at[0] - width / 2, body.at[2] - height / 2, width, height].map((m) =>
      Math.round(1000 * m),
    )
    return `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="3" fill="${body.colour}"/>`
  })
  // The view reaches from -85 to 85 across and from -5 to 165 down. The longest gripper ends at
  // 160; a body beyond 165 would be cut off.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-85 -5 170 170" stroke="${STEEL}">${shapes.join('')}</svg>`
}

export const catalogueFiles = () =>
  Object.fromEntries(
    MODELS.flatMap((model) => {
      const { urdf, thumb } = filesOf(model)
      const { id, bodies } = model
      return bodies
        ? [
            [urdf, describeBodies(id, bodies)],
            [thumb, pictureOf(bodies)],
          ]
        : []
    }),
  )
