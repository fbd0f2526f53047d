/** A cylinder that stands along z, or a box. Lengths in m, and `at` is its middle. */
export type Body = { at: number[]; colour: string } & (
  { radius: number; length: number } | { size: number[] }
)

const shapeOf = (body: Body) =>
  'size' in body
    ? `<box size="${body.size.join(' ')}"/>`
    : `<cylinder radius="${body.radius}" length="${body.length}"/>`

/** Of "#rrggbb". */
const shares = (colour: string) => colour.match(/\w\w/g)!.map((hex) => parseInt(hex, 16) / 255)

const visual = (body: Body) => `
    <visual>
      <origin xyz="${body.at.join(' ')}"/>
      <geometry>${shapeOf(body)}</geometry>
      <material name="${body.colour}"><color rgba="${shares(body.colour).join(' ')} 1"/></material>
    </visual>`

/** A device on the flange as a robot description (URDF). */
export const describeBodies = (name: string, bodies: Body[]) => `<?xml version="1.0"?>
<robot name="${name}">
  <link name="${name}_Link">${bodies.map(visual).join('')}
  </link>
</robot>
`
