/** The arm's kinematics, limits and defaults, in SI units. Lists have one value a joint. */
export interface RobotConfiguration {
  Hardware: { robot_type: number; robot_subtype: number }
  DH: {
    a: number[]
    d: number[]
    alpha: number[]
    q_home_offset: number[]
    joint_direction: number[]
  }
  Link: {
    mass: number[]
    center_of_mass: number[][]
    /**
     * Nine values a joint, a 3 by 3 matrix written out flat. In `robotDefault` the last joint
     * alone has one that isn't zero: 0.0002, in ninth place.
     */
    inertia_matrix: number[][]
    /**
     * One vector for the whole arm, not a value a joint.
     */
    gravity: number[]
  }
  Geometry: {
    radius_wrist3: number
    radius_lower_arm: number
    offset_x3_lower_arm: number
    q_home: number[]
    /** The pose in which the arm is packed. */
    q_package: number[]
  }
  Elbow: { offset: number[]; radius: number }
  Joint: {
    joint: JointConfiguration[]
    v_joint_default: number
    a_joint_default: number
    /**
     * `robotDefault` leaves this out, like the two teach values of `Tool`, so whoever reads them
     * has to cope with undefined.
     */
    v_joint_teach?: number
  }
  Checksum: { RobotConfig: number }
  Tool: {
    /**
     * The six numbers of one pose, not one a joint.
     */
    tcp_pose: number[]
    tcp_payload_mass: number
    v_tool_default: number
    a_tool_default: number
    v_tool_limit: number
    a_tool_limit: number
    v_tool_teach?: number
    a_tool_teach?: number
    eqradius: number
  }
  Payload: { mass: number }
  ControlBox: { controlBox: string }
}

interface JointConfiguration {
  size: number
  gear_ratio: number
  torque_max: number
  temperature_model_parameters: number[]
  rotor_inertia: number
  min_limit: number
  max_limit: number
  v_max: number
  a_max: number
  torque_window_min: number
  torque_window_max: number
  winding_resistance: number
  torque_constant: number
}

/**
 * What both kinds of joint share. Four fields are still open here; the type on `largeJoint` and
 * `smallJoint` makes the compiler ask for them. The spread copies the top level only, so all six
 * joints hold the same `temperature_model_parameters` list.
 */
const everyJoint = {
  size: 0,
  torque_max: 9,
  temperature_model_parameters: [0.402, -0.09083, 0.9553, -0.01831],
  rotor_inertia: 0.000007,
  min_limit: -3.0543261909900767, // 175°
  max_limit: 3.0543261909900767,
  a_max: 20,
  torque_window_min: 5,
  torque_window_max: 12,
}
/**
 * Stands in `robotDefault` three times as one object: a change made in place to the first joint
 * would show in the second and third. 2.596 rad/s is 148.75°/s, and times the gear ratio of 121
 * about 314 rad/s before the gear.
 */
const largeJoint: JointConfiguration = {
  ...everyJoint,
  gear_ratio: 121,
  v_max: 2.5961772623415653,
  winding_resistance: 88,
  torque_constant: 110,
}
/**
 * The lower gear ratio goes with a higher speed: 3.110 rad/s times 101 is again about 314 rad/s.
 */
const smallJoint: JointConfiguration = {
  ...everyJoint,
  gear_ratio: 101,
  v_max: 3.1101767270538954,
  winding_resistance: 730,
  torque_constant: 135,
}

/**
 * In degrees 0, -15, 100, 25, 90, 0. `q_home_offset` and `q_home` get this very array, so writing
 * into one would change the other.
 */
const HOME = [
  0, -0.26179938779914946, 1.7453292519943295, 0.4363323129985824, 1.5707963267948966, 0,
]

/** An arm to begin with, so that every screen works before the controller has told its own. */
export const robotDefault: RobotConfiguration = {
  Hardware: { robot_type: 1, robot_subtype: 1 },
  DH: {
    a: [0, -0.425, -0.3922, 0, 0, 0],
    d: [0.1625, 0, 0, 0.1333, 0.0997, 0.0996],
    alpha: [1.570796327, 0, 0, 1.570796327, -1.570796327, 0],
    q_home_offset: HOME,
    joint_direction: [1, 1, -1, 1, 1, 1],
  },
  Link: {
    mass: [3.761, 8.058, 2.846, 1.37, 1.3, 0.365],
    center_of_mass: [
      [0, -0.02561, 0.00193],
      [0.2125, 0, 0.11336],
      [0.15, 0, 0.0265],
      [0, -0.0018, 0.01634],
      [0, 0.0018, 0.01634],
      [0, 0, -0.001159],
    ],
    inertia_matrix: [0, 0, 0, 0, 0, 0.0002].map((zz) => [0, 0, 0, 0, 0, 0, 0, 0, zz]),
    gravity: [0, 0, 9.82],
  },
  Geometry: {
    radius_wrist3: 0.0375,
    radius_lower_arm: 0.0375,
    offset_x3_lower_arm: 0.0066,
    q_home: HOME,
    q_package: [0, 0, 2.696403, 0, 0, -1.469592],
  },
  Elbow: { offset: [0, 0, 0.093], radius: 0.13 },
  Joint: {
    joint: [largeJoint, largeJoint, largeJoint, smallJoint, smallJoint, smallJoint],
    v_joint_default: 1.0471975511965976,
    a_joint_default: 1.3962634015954636,
  },
  Checksum: { RobotConfig: 3581121827 },
  Tool: {
    tcp_pose: [0, 0, 0, 0, 0, 0],
    tcp_payload_mass: 0,
    v_tool_default: 0.25,
    a_tool_default: 1.2,
    v_tool_limit: 2,
    a_tool_limit: 10,
    eqradius: 0.25,
  },
  Payload: { mass: 5 },
  ControlBox: { controlBox: 'standard.conf' },
}
