import { PORTS } from '@/shared/wire/ports'
import type { ControllerMessage } from '@/shared/wire/messages'
import type {
  ProgramEvents,
  TopicDelivery,
  TopicName,
  TopicRequest,
  Topics,
} from '@/shared/wire/topics'
import type { Box } from '../box'
import { drift, holdingTorques, tcpSpeed } from '../controller/sensors'
import { openSockets } from './sockets'

const SHORTEST_PERIOD = 20 // ms
const NM_PER_AMPERE = 12

type Sources = { [Name in Exclude<TopicName, 'message'>]: () => Topics[Name] }

/** What each topic tells now. */
function sources({ arm, io, program }: Box): Sources {
  const isOn = () => arm.power.mode !== 'PowerOff'
  const torques = () =>
    isOn() ? holdingTorques(arm.joints, arm.payload.mass) : arm.joints.map(() => 0)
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

    standard_digital_input_bits: () => `${io.bits('standard', 'input')}`,
    tool_digital_input_bits: () => `${io.bits('tool', 'input')}`,
    configurable_digital_input_bits: () => `${io.bits('configurable', 'input')}`,
    link_digital_input_bits: () => `${io.bits('link', 'input')}`,
    standard_digital_output_bits: () => `${io.bits('standard', 'output')}`,
    tool_digital_output_bits: () => `${io.bits('tool', 'output')}`,
    configurable_digital_output_bits: () => `${io.bits('configurable', 'output')}`,
    link_digital_output_bits: () => `${io.bits('link', 'output')}`,
    standard_analog_input_values: () => io.analog.standard.input,
    tool_analog_input_values: () => io.analog.tool.input,
    standard_analog_output_values: () => io.analog.standard.output,
    tool_analog_output_values: () => io.analog.tool.output,
    modbus_signals: () => [],
    modbus_signals_errors: () => [],
    handle_status: () => 0,
  }
}

const jointModes: Partial<Record<Topics['robot_mode'], string>> = {
  Running: 'Running',
  Idle: 'Idle',
}

type Stop = () => void

function every(interval: number, action: () => void): Stop {
  const timer = setInterval(action, Math.max(interval, SHORTEST_PERIOD))
  return () => clearInterval(timer)
}

/** The port that streams topics, each at the period its client asked for, and the program's events. */
export function openTopics(box: Box) {
  const values = sources(box)

  return openSockets(box.options.address, PORTS.topics, (socket) => {
    const streams = new Map<TopicDelivery['topic'], Stop>()
    const send = (topic: TopicDelivery['topic'], params: unknown) =>
      socket.send(JSON.stringify({ topic, params } satisfies TopicDelivery))

    /** Each message is delivered once, with those that came in the same period. */
    const streamMessages = (interval: number) => {
      const waiting: ControllerMessage[] = []
      const hear = (message: ControllerMessage) => void waiting.push(message)
      box.reports.on('message', hear)
      const stop = every(interval, () => waiting.length && send('message', waiting.splice(0)))
      return () => {
        stop()
        box.reports.off('message', hear)
      }
    }
    const streamEvents = (name: keyof ProgramEvents) => {
      const hear = (params: unknown) => send(name, params)
      box.reports.on(name, hear)
      return () => void box.reports.off(name, hear)
    }
    const start = (topic: TopicDelivery['topic'], begin: () => Stop) => {
      end(topic)
      streams.set(topic, begin())
    }
    const end = (topic: TopicDelivery['topic']) => {
      streams.get(topic)?.()
      streams.delete(topic)
    }

    socket.on('close', () => [...streams.keys()].forEach(end))
    const answer = async (text: string) => {
      const request: TopicRequest = JSON.parse(text)
      if (request.type === 'events') {
        return request.names.forEach((name) => start(name, () => streamEvents(name)))
      }
      if (request.type === 'unsubscribe') return request.topics.forEach(end)
      const { interval, topics } = request
      for (const topic of topics) {
        if (topic === 'message') start(topic, () => streamMessages(interval))
        else if (Object.hasOwn(values, topic)) {
          start(topic, () => every(interval, () => send(topic, values[topic]())))
        }
      }
    }
    socket.on('message', (text) => answer(String(text)).catch(() => socket.close()))
  })
}
