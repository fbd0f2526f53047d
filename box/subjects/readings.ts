import type { Topics } from '@/shared/wire/topics'
import type { Box } from '../box'
import { drift, holdingTorques, tcpSpeed } from '../controller/sensors'
import { subject, type TopicSources } from '../subject'

const NM_PER_AMPERE = 12

/** What the controller streams of arm and program. */
function topics({ arm, load, program }: Box): TopicSources {
  const isOn = () => arm.power.mode !== 'PowerOff'
  const torques = () => (isOn() ? holdingTorques(arm.joints, load) : arm.joints.map(() => 0))
  const currents = () => torques().map((torque) => Math.abs(torque) / NM_PER_AMPERE)

  return {
    runtime_state: () => program.state,
    line_number: () => program.line,
    robot_mode: () => arm.power.mode,
    safety_mode: () => arm.power.safety,
    is_simulation_enabled: () => arm.isSimulated,
    collision_level: () => arm.collisionLevel,
    actual_payload: () => [arm.payload.mass, ...arm.payload.cog],

    actual_q: () => arm.joints,
    actual_TCP_pose: () => arm.pose,
    actual_TCP_speed: () => tcpSpeed(arm),
    target_speed_fraction: () => arm.motion.speedFraction,
    motion_progress: () => arm.motion.progress,
    axis_actual_positions: () => arm.axes.motion.joints,

    joint_mode: () => arm.joints.map(() => jointModes[arm.power.mode] ?? 'Poweroff'),
    joint_torque: torques,
    joint_torque_sensor: () => torques().map((torque, i) => drift(torque, 0.1, i)),
    joint_temperatures: () => arm.joints.map((_, i) => drift(isOn() ? 36 : 24, 1, i)),
    actual_current: currents,
    actual_joint_voltage: () => arm.joints.map((_, i) => (isOn() ? drift(48, 0.2, i) : 0)),
    actual_main_voltage: () => drift(48, 0.1),
    actual_robot_voltage: () => (isOn() ? drift(47.8, 0.1) : 0),
    actual_robot_current: () => currents().reduce((sum, current) => sum + current, 0),
    masterboard_temperature: () => drift(33, 1),
    controlbox_humidity: () => drift(41, 2),
  }
}

const jointModes: Partial<Record<Topics['robot_mode'], string>> = {
  Running: 'Running',
  Idle: 'Idle',
}

export default subject({ topics })
