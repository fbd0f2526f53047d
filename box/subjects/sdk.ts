/*
 * Translates the calls of the robot SDK into calls on the box's program, registers, arm and
 * reports. Most of them only forward, wrapped as async because the SDK's callers wait for
 * promises. Where a call has nothing to report it answers 0, and some results come as a pair of
 * value and 0. The longer parts work out a path for drawing and compare poses.
 */
import { clamp } from '@/shared/formats/numbers'
import { lengthOf, minus } from '@/shared/geometry/frame'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { pose_inverse, pose_trans, poseAngleDistance } from '@/shared/geometry/pose'
import { checkVersion } from '@/shared/versions/versions'
import type { ControllerMessage } from '@/shared/wire/messages'
import { jointWay, jointsAlong } from '../controller/arm-ways'
import { PROGRAM_SPEAKS } from '../controller/reports'
import type { Box } from '../box'
import { subject, type SdkCalls } from '../subject'

declare module '../subject' {
  interface BoxOptions {
    /** Who may use the robot SDK. */
    sdkUser: string
    sdkPassword: string
  }
}

const ARM = 'rob1'
const MOST_STEPS = 5000 // of a path that is drawn
const LEVELS: ControllerMessage['level'][] = ['FATAL', 'ERROR', 'WARNING', 'INFO', 'DEBUG']

/** The robot SDK's login, and its calls about runs, registers and kinematics. */
function sdk(box: Box): SdkCalls {
  const { arm, options, program, registers, reports } = box
  // One setter and one getter serve the registers of all types; neither checks that the value fits
  // the type asked for.
  const setRegister = async (name: string, value: unknown) => registers.set(name, value)
  const getRegister = async <Value>(name: string, fallback: Value) => registers.get(name, fallback)

  return {
    login: async (user, password) => user === options.sdkUser && password === options.sdkPassword,
    getRobotNames: async () => [ARM],
    // There is one arm, so only index 0 can be selected.
    selectRobot: async (index) => (index === 0 ? 0 : -1),
    sendScriptStrByWs: async (script) => program.start(script),

    getRobotInterface(name) {
      if (name !== ARM) throw new Error(`There is no arm "${name}"`)
      // box.sdk is read at the time of the call, not while this object is being built.
      const { getRobotManage, getRobotConfig } = box.sdk
      return { getRobotManage, getRobotConfig }
    },

    getRuntimeMachine: {
      getRuntimeState: async () => program.state,
      pause: async () => program.pause(),
      resume: async () => program.resume(),
      step: async () => program.step(),
      abort: async () => program.abort(),
      // The comma drops what the set's method returns and answers 0 instead.
      setBreakPoint: async (line) => (program.breakpoints.add(line), 0),
      removeBreakPoint: async (line) => (program.breakpoints.delete(line), 0),
      clearBreakPoints: async () => (program.breakpoints.clear(), 0),
    },
    getRegisterControl: {
      getBool: getRegister,
      getInt32: getRegister,
      getString: getRegister,
      setBool: setRegister,
      setInt32: setRegister,
      setFloat: setRegister,
      setString: setRegister,
    },

    getRobotAlgorithm: {
      forwardKinematics: async (joints) => [forwardKinematics(joints, arm.tcpOffset), 0],
      inverseKinematics: async (near, pose) => arm.solve(near, pose),
      // NO_OFFSET makes the pose count for the flange instead of the mounted TCP.
      inverseToolKinematics: async (near, pose) => arm.solve(near, pose, NO_OFFSET),
      async pathMovej(start, startRadius, end, endRadius, step) {
        const way = jointWay(start, end)
        // A way of 1 rad with a step of 0.3 gives 3.33, so 4 steps. A way of length 0 would give 0
        // or NaN, and both become 1.
        const steps = Math.ceil(way.length / step) || 1 // a turn of 1 rad moves the tool 1 m at most
        // This also bounds a step of 0, where the division gives infinity.
        const count = clamp(steps, 1, MOST_STEPS)
        const points = jointsAlong(way, count).map((joints) =>
          forwardKinematics(joints, arm.tcpOffset).slice(0, 3),
        )
        // Points closer to an end than its radius are left out, measured in a straight line. There
        // is one point more than steps, so points[count] is the end of the path; radii of 0 keep
        // everything.
        return points.filter(
          (point) =>
            lengthOf(minus(point, points[0])) >= startRadius &&
            lengthOf(minus(point, points[count])) >= endRadius,
        )
      },
    },
    getSystemInfo: {
      getInterfaceVersionCode: async () =>
        checkVersion(options.interfaceVersion, '1.33.0') ? 28000 : 22000,
      // Milliseconds since the box started, times 1e6: 1.5 ms becomes 1500000.
      getControlSystemTime: async () => Math.round((performance.now() - box.startedAt) * 1e6), // ns
    },

    getTrace: {
      async popup(level, title, message, mode) {
        // The level is an index into LEVELS: 1 gives ERROR, and a number outside the list, such as
        // 7, gives INFO.
        reports.send(PROGRAM_SPEAKS, LEVELS[level] ?? 'INFO', 'Robot', title, message, mode)
        return 0
      },
    },
    getMath: {
      poseTrans: async (pose, offset) => pose_trans(pose, offset),
      poseAngleDistance: async (a, b) => poseAngleDistance(a, b),
      async poseEqual(a, b, tolerance) {
        // This is b as seen from a, all zeros when they are equal. The one tolerance holds for
        // metres and radians alike.
        return pose_trans(pose_inverse(a), b).every((value) => Math.abs(value) <= tolerance)
      },
    },
  }
}

export default subject({ options: { sdkUser: 'vuro_studio_app', sdkPassword: '907185' }, sdk })
