/*
 * Writes the arm as XML text: a link with its mesh for each body, and a revolute joint between
 * each two neighbours. The robot type only picks names and mesh folders; the measures don't depend
 * on it.
 */
import { poseOf } from '@/shared/geometry/frame'
import { jointFrame } from '@/shared/geometry/kinematics'
import { jointNames } from '@/shared/robot/constants'
import { armConfiguration } from '../controller/arm-configuration'

const linkNames = ['base', 'shoulder', 'upperArm', 'foreArm', 'wrist1', 'wrist2', 'wrist3']

const link = (robotType: string, name: string) => `
  <link name="${name}_Link">
    <visual>
      <geometry>
        <mesh filename="package://vuro_description/meshes/${robotType}/${name}.dae"/>
      </geometry>
    </visual>
  </link>`

function joint(name: string, index: number) {
  // One index serves the limits, the frame and the links: joint 0 ties base to shoulder. So
  // linkNames needs one entry more than jointNames, in order along the arm.
  const { min_limit, max_limit, v_max, torque_max } = armConfiguration.Joint.joint[index]
  // Three numbers of position, then three angles.
  const origin = poseOf(jointFrame(index))
  return `
  <joint name="${name}" type="revolute">
    <parent link="${linkNames[index]}_Link"/>
    <child link="${linkNames[index + 1]}_Link"/>
    <origin xyz="${origin.slice(0, 3).join(' ')}" rpy="${origin.slice(3).join(' ')}"/>
    <axis xyz="0 0 1"/>
    <limit lower="${min_limit}" upper="${max_limit}" velocity="${v_max}" effort="${torque_max}"/>
  </joint>`
}

/** The arm as a robot description (URDF), from the same table as its kinematics. */
export const describeRobot = (robotType: string) => `<?xml version="1.0"?>
<robot name="${robotType}">${linkNames.map((name) => link(robotType, name)).join('')}${jointNames.map(joint).join('')}
</robot>
`
