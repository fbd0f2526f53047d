/*
 * Serves the setup, connection and calibration of a line laser, and lets the simulated arm and
 * workpiece be moved for it. What must outlast a connection lies in installation.data.lineLaser;
 * whether the sensor is connected and on, and its job, lies in the live LineLaser. A calibration
 * takes set-calibration once for each of five points, the touched one first, and then
 * calibration-result, which fits them, stores the sensor's pose on the flange and empties the
 * points. For an answer, inForce converts the stored pose to the TCP that is active at the time of
 * the request.
 */
import { isValidIP } from '@/shared/formats/addresses'
import { lengthOf, type Vector } from '@/shared/geometry/frame'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_inverse, pose_trans } from '@/shared/geometry/pose'
import {
  LASER_SIGNALS,
  type LaserCalibrationPoint,
  type LaserConnectParams,
  type LaserDefaultParams,
  type LaserOffset,
} from '@/shared/wire/line-laser'
import type { Pose } from '@/shared/wire/robot'
import type { Box } from '../../../box'
import { isSixNumbers } from '../../../controller/arm'
import { armConfiguration } from '../../../controller/arm-configuration'
import { noAddress, noPose, Refusal } from '../../../doors/refusal'
import { subject, type Routes } from '../../../subject'
import { checkRange, WORD } from '../../modbus/setup'
import { fitSensor, goodPose, POINTS } from './calibration'
import { DEVICE, LineLaser } from './sensor'
import { SENSOR } from './workpiece'

interface LaserSetup {
  connection: LaserConnectParams
  offset: LaserOffset
  defaults: LaserDefaultParams
  /** Of the next calibration: the point that the tip has touched, then where the flange was. */
  points: LaserCalibrationPoint[]
  /** `result` is seen from `tool`. */
  calibration: { result: Pose; error: number; tool: Pose } | null
}

declare module '../../../subject' {
  interface InstallationData {
    lineLaser: LaserSetup
  }
  interface LastingState {
    weldWorkpiece: { shift: Vector }
  }
  interface LiveState {
    lineLaser: LineLaser
  }
  interface Switches {
    /** By three values in m from where it lay at first. */
    moveWeldWorkpiece(by: number[]): void
    /** At once. 1: the tip touches the joint. 2 to 5: the line laser sees that place. */
    goToLaserCalibrationPose(id: number): void
  }
}

const BRANDS = ['LineScan', 'SeamEye', 'Other'].map((name, place) => ({ name, enum: place }))

/**
 * The calibration starts 0.3 mm beside the truth in x: 0.003 + 0.0003 = 0.0033 m. The with method
 * copies, so SENSOR itself keeps its value.
 */
const FACTORY: LaserSetup = {
  connection: {
    laser_brand: 0,
    device_ip: DEVICE.ip,
    device_port: DEVICE.port,
    task_number: 1,
    reference_frame: 0,
    data_sources: 0,
  },
  offset: { offset_x: 0, offset_y: 0, offset_z: 0 },
  defaults: {
    hold_time: 100,
    wait_time: 200,
    until_speed: 20,
    compensation_period: 10,
    preheating_speed: 10,
    filter_type: 1,
    filter_window_size: 5,
    tcp_cache_size: 100,
    match_pose_offset_time: 0,
  },
  points: [],
  // Good enough for the examples; a careful calibration is better.
  calibration: { result: SENSOR.with(0, SENSOR[0] + 0.0003), error: 0.0003, tool: NO_OFFSET },
}

const NOT_CALIBRATED = { status: false, result: NO_OFFSET, error: 0 }

function routes({ installation, lineLaser: laser, arm }: Box): Routes {
  const setup = () => installation.data.lineLaser
  const signalNames = () => (laser.isConnected ? LASER_SIGNALS : {})
  // Merges the top level only: a connection or an offset replaces the stored one whole, so a field
  // it lacks is lost.
  function store(part: Partial<LaserSetup>) {
    installation.set({ lineLaser: { ...setup(), ...part } })
    return true
  }
  /** As seen from the TCP that is active now. */
  function inForce() {
    const { calibration } = setup()
    if (!calibration) return NOT_CALIBRATED
    // From tool to flange, then from flange to the active TCP. With no rotation, a sensor at z =
    // -0.1 on the flange and a TCP at z = 0.15 give z = -0.25.
    const onFlange = pose_trans(calibration.tool, calibration.result)
    const result = pose_trans(pose_inverse(arm.activeTcp), onFlange)
    return { status: true, result, error: calibration.error }
  }

  return {
    'GET /api/welding/line-laser/laser-brand': () => BRANDS,
    'GET /api/welding/line-laser/connect-params': () => setup().connection,
    'POST /api/welding/line-laser/connect-params'(connection) {
      checkRange('brand', Number(connection.laser_brand), 0, BRANDS.length - 1)
      checkRange('port', connection.device_port, 0, WORD)
      checkRange('job', connection.task_number, 0, 10_000)
      if (!isValidIP(connection.device_ip)) throw noAddress()
      return store({ connection })
    },
    'GET /api/welding/line-laser/offset': () => setup().offset,
    'POST /api/welding/line-laser/offset': (offset) => store({ offset }),
    'GET /api/welding/line-laser/default-params': () => setup().defaults,
    'POST /api/welding/line-laser/default-params': (defaults) => store({ defaults }),

    'GET /api/welding/line-laser/signal-names': signalNames,
    'POST /api/welding/line-laser/connect'({ status }) {
      if (!status) laser.disconnect()
      else if (!laser.connect())
        throw new Refusal(400, 'The line laser does not answer', '线激光传感器无响应')
      return signalNames()
    },
    'POST /api/welding/line-laser/set-job'({ task_number }) {
      checkRange('job', task_number, 0, 10_000)
      if (laser.isAnswering) laser.job = task_number
      return laser.isAnswering
    },
    'POST /api/welding/line-laser/set-laser'({ status }) {
      if (laser.isAnswering) laser.isOn = status
      return laser.isAnswering
    },

    'GET /api/welding/line-laser/progress': () => ({ ...inForce(), points: setup().points }),
    'POST /api/welding/line-laser/set-calibration'(point) {
      const { points } = setup()
      // No gap can arise: with no points only 1 is accepted, with three 1 to 4, with five 1 to 5.
      checkRange('point', point.id, 1, Math.min(POINTS, points.length + 1))
      if (!isSixNumbers(point.pose) || !isSixNumbers(point.offset)) throw noPose()
      // The tool may change before the calibration is calculated.
      const flange = pose_trans(point.pose, pose_inverse(arm.activeTcp))
      // From point 1 fitSensor needs the touched place itself, which is the TCP's, but from the
      // others the pose of the flange.
      const pose = point.id === 1 ? point.pose : flange
      return store({ points: points.toSpliced(point.id - 1, 1, { ...point, pose }) })
    },
    'GET /api/welding/line-laser/calibration-result'() {
      const { points } = setup()
      // Too few points give false and sightings in one line undefined; both leave the points and
      // the earlier calibration stored.
      const fit = points.length === POINTS && fitSensor(points)
      if (!fit) return NOT_CALIBRATED
      // The fit is made from flange poses, hence no tool. With the points gone, asking again
      // answers NOT_CALIBRATED, while progress goes on giving the result.
      store({ points: [], calibration: { ...fit, tool: NO_OFFSET } })
      return inForce()
    },
  }
}

export default subject({
  installation: { lineLaser: FACTORY },
  fieldDevices: [DEVICE],
  lasting: () => ({ weldWorkpiece: { shift: [0, 0, 0] } }),
  live: (box) => ({ lineLaser: new LineLaser(box) }),
  routes,
  switches: ({ arm, weldWorkpiece }) => ({
    moveWeldWorkpiece(by) {
      // Written as a negation so that NaN is refused too. The limit is on the length: 0.6, 0.8, 0
      // passes with 1, while 0.8, 0.8, 0 fails with about 1.13.
      if (by.length !== 3 || !(lengthOf(by) <= 1))
        throw new Refusal(400, 'Three values within 1 m', '应为 1 米以内的三个值')
      weldWorkpiece.shift = by
    },
    goToLaserCalibrationPose(id) {
      checkRange('point', id, 1, POINTS)
      const pose = goodPose(id, arm.tcpOffset, weldWorkpiece.shift)
      const [joints] = arm.solve(armConfiguration.Geometry.q_home, pose)
      if (!isSixNumbers(joints) || !arm.motion.isSteady)
        throw new Refusal(400, 'The arm moves, or cannot get there', '机械臂正在运动或无法到达')
      // No motion takes place, the joints are just replaced, which is why a moving arm is refused
      // above.
      arm.motion.joints = joints
    },
  }),
  on: ({ modbus, lineLaser }) => ({
    // Hands over a function, not a list, so that each call gives the signals of that moment.
    started: () => modbus.devices.push(() => lineLaser.signals()),
    // The connection is live state, which a new installation, perhaps with another address, would
    // not end by itself.
    installationReplaced: () => lineLaser.disconnect(),
  }),
})
