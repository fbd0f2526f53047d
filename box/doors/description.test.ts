/*
 * Holds the arm's generated description against the program's own forward kinematics, then checks
 * that the meshes it names can be fetched. Both tests read the text with regular expressions, so
 * they depend on its layout too.
 */
import { expect, test } from 'vitest'
import { composed, frameOf, poseOf } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { descriptionFile } from './description'

/** The joints as the page reads them: each turns about its z axis, in the frame at its origin. */
const origins = [
  ...String(descriptionFile('/public/vuro_description/urdf/VR5.urdf', 'VR5')).matchAll(
    /<origin xyz="(.*)" rpy="(.*)"\/>\s*<axis xyz="0 0 1"\/>/g,
  ),
].map(([, xyz, rpy]) => `${xyz} ${rpy}`.split(' ').map(Number))

test('the described arm reaches the same poses as the real one', () => {
  for (const joints of [
    [0, 0, 0, 0, 0, 0],
    [0.3, -0.5, 1.2, 0.4, -1.1, 2],
  ]) {
    // A joint's frame is its fixed origin followed by a turn about z, the sixth value of a pose.
    // `reduce` then chains the frames in the order of the text.
    const frames = origins.map((origin, i) =>
      composed(frameOf(origin), frameOf([0, 0, 0, 0, 0, joints[i]])),
    )
    expect(poseOf(frames.reduce(composed))).toEqual(
      forwardKinematics(joints).map((value) => expect.closeTo(value, 9)),
    )
  }
})

test('every mesh that the description names is served, for its own type only', () => {
  const text = String(descriptionFile('/public/vuro_description/urdf/VR5.urdf', 'VR5'))
  const meshes = [...text.matchAll(/package:\/(\/.*)\.dae/g)].map(([, path]) => `${path}.3ds`)
  expect(meshes).toHaveLength(7)
  for (const path of meshes) {
    const file = descriptionFile(path, 'VR5') as Buffer
    // The main chunk of a 3DS file holds its length at offset 2, and that length counts the whole
    // file.
    expect(file.readUInt32LE(2)).toBe(file.length)
    expect(descriptionFile(path, 'VR7')).toBeUndefined()
  }
})
