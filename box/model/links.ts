/*
 * Models the arm's bodies and writes each as a mesh file. Round parts are turned from outlines,
 * while castings are rods blended into one solid and then covered with a net. Caps and rings are
 * separate meshes that overlap the castings and hide their ends. Entries of links are functions,
 * so a body is computed only when linkFile asks for it.
 */
import { times, type Vector } from '@/shared/geometry/frame'
import { armKinematics } from '@/shared/geometry/kinematics'
import { meshFile, type Paint } from './mesh'
import { lathe } from './lathe'
import { skin, type Mesh } from './skin'
import { cast, rod, type Solid } from './solid'

const shell: Paint = { name: 'shell', colour: [218, 222, 228], shine: [70, 70, 70], shininess: 40 }
const cover: Paint = { name: 'cover', colour: [70, 80, 93], shine: [90, 90, 90], shininess: 35 }
const ring: Paint = { name: 'ring', colour: [240, 130, 40], shine: [40, 40, 40], shininess: 30 }
const steel: Paint = {
  name: 'steel',
  colour: [150, 156, 163],
  shine: [120, 120, 120],
  shininess: 60,
}

/**
 * The kinematics are in metres and the model in millimetres. Taking the lengths from there keeps
 * the bodies as long as the distances between the joints.
 */
const [baseHeight] = times(armKinematics.d, 1000)
const [, , upperArm, foreArm] = times(armKinematics.a, 1000)

/**
 * Half the cell gives about four times the triangles.
 */
const CELL = 11 // of the net over the castings
/**
 * Where two solids are equally near, the blend adds 20 * 20 / (4 * 20) = 5 mm; it fades out once
 * their distances differ by 20.
 */
const FILLET = 20

const O: Vector = [0, 0, 0]
const Y: Vector = [0, 1, 0]
const Z: Vector = [0, 0, 1]
const UNDER: Vector = [0, -1, 0]

interface Part {
  paint: Paint
  mesh: Mesh
}

const casting = (...solids: Solid[]): Part => ({
  paint: shell,
  mesh: skin(cast(FILLET, ...solids), CELL),
})

/** Closes a joint at its back. */
const cap = (place: Vector, axis: Vector, radius: number): Part => ({
  paint: cover,
  mesh: lathe(place, axis, [
    [radius - 6, -8],
    [radius + 1, -8],
    [radius + 1.4, -7],
    [radius + 1.4, 0],
    [radius, 4],
    [radius - 4, 7.5],
    [radius - 9, 9],
    [radius - 13, 9.6],
    [radius - 14, 8.2],
    [radius - 16, 8.2],
    [radius - 17, 9.8],
    [radius / 2, 11.5],
    [0, 12.5],
  ]),
})

/** The ring where a link turns on the one before. */
const joint = (depth: number, radius: number): Part => ({
  paint: ring,
  mesh: lathe([0, 0, -depth], Z, [
    [radius - 8, -4],
    [radius + 0.8, -4],
    [radius + 1.2, -3],
    [radius + 1.2, 3],
    [radius + 0.8, 4],
    [radius - 8, 4],
  ]),
})

/** Radii of the joints. */
const LARGE = 64
/**
 * Neighbouring links share the radius of the joint between them: the upper arm ends in MIDDLE and
 * the forearm begins with it.
 */
const MIDDLE = 54
const SMALL = 42

/** The bodies of the arm, each in the frame of its joint, in mm. */
export const links: Record<string, () => Part[]> = {
  // The shell stops 84 mm below baseHeight, to match the depth of the shoulder's ring.
  base: () => [
    {
      paint: shell,
      mesh: lathe(O, Z, [
        [LARGE + 4, 10],
        [LARGE + 1, 30],
        [LARGE, baseHeight - 84],
      ]),
    },
    {
      paint: cover,
      mesh: lathe(O, Z, [
        [90, 0],
        [90, 9],
        [88, 12],
        [76, 14],
        [70, 17],
        [67, 24],
      ]),
    },
  ],
  // In the castings, a cap sits 4 mm in from the rod's end and the ring 8 mm in from its start:
  // here 82 for 86, and 84 for 92. Whoever changes a rod must move both along.
  shoulder: () => [
    casting(rod([0, 0, -92], O, LARGE), rod([0, 86, 0], [0, -80, 0], LARGE)),
    cap([0, 82, 0], Y, LARGE),
    joint(84, LARGE),
  ],
  upperArm: () => [
    casting(
      rod([0, 0, -72], [0, 0, 70], LARGE),
      rod(O, [upperArm, 0, 0], 51, 45),
      rod([upperArm, 0, -67], [upperArm, 0, 64], MIDDLE),
    ),
    cap([0, 0, 66], Z, LARGE),
    cap([upperArm, 0, 60], Z, MIDDLE),
    joint(64, LARGE),
  ],
  foreArm: () => [
    casting(
      rod([0, 0, -67], [0, 0, 62], MIDDLE),
      rod(O, [foreArm, 0, 0], 43, 36),
      rod([foreArm, 0, -58], [foreArm, 0, 54], SMALL),
    ),
    cap([0, 0, 58], Z, MIDDLE),
    cap([foreArm, 0, 50], Z, SMALL),
    joint(59, MIDDLE),
  ],
  // This cap closes the end at negative y, so its axis points down y; otherwise its outline would
  // rise into the casting.
  wrist1: () => [
    casting(rod([0, 0, -68], O, SMALL), rod([0, -64, 0], [0, 60, 0], SMALL)),
    cap([0, -60, 0], UNDER, SMALL),
    joint(60, SMALL),
  ],
  wrist2: () => [
    casting(rod([0, 0, -60], O, SMALL), rod([0, 64, 0], [0, -62, 0], SMALL)),
    cap([0, 60, 0], Y, SMALL),
    joint(52, SMALL),
  ],
  // Turned entirely, without a casting. The steel outline ends at z = 0, then goes back down to -5
  // for a recess of radius 16.
  wrist3: () => [
    {
      paint: shell,
      mesh: lathe(O, Z, [
        [SMALL, -42],
        [SMALL, -17],
        [SMALL - 1, -14],
        [SMALL - 4, -12],
        [20, -11],
      ]),
    },
    {
      paint: steel,
      mesh: lathe(O, Z, [
        [34, -13],
        [34, -1],
        [33, 0],
        [16, 0],
        [16, -5],
        [0, -5],
      ]),
    },
    joint(42, SMALL),
  ],
}

export const linkFile = (name: string) => meshFile(links[name]())
