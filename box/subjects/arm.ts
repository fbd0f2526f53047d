/*
 * Answers the controller's sdk calls that concern the arm, by handing them to the box's arm, its
 * power, its motion and the operating mode. Four groups of calls are built once for a box and read
 * its live state at each call. Orders answer with a code, where 0 means done and anything else a
 * refusal. Apart from the payload, the speed fraction and the joint move with external axes,
 * hardly anything is decided here. The switches press and release the emergency stop from outside
 * the sdk.
 */
import { armKinematics } from '@/shared/geometry/kinematics'
import { WIRING_PARAMETER } from '@/shared/wire/io'
import type { MotionControl, RobotConfig, RobotManage, RobotState } from '@/shared/wire/robot'
import { Refused } from '../controller/arm-codes'
import { SLOW_DOWN } from '../controller/arm-motion'
import { isSameLoad } from '../controller/payload'
import type { Box } from '../box'
import { subject } from '../subject'
import { collisionSupportOf } from './collision'

declare module '../subject' {
  interface Hooks {
    /** With the text that the controller was given to keep. */
    hardwareParametersSet(text: string): void
  }
  interface Switches {
    emergencyStop(): void
    releaseEmergencyStop(): void
  }
}

const GRAVITY = [0, 0, -9.81]
/** Nm by joint, at the levels 1, 6 and 10. */
const COLLISION_THRESHOLDS = [
  [90, 90, 70, 30, 30, 30],
  [55, 55, 42, 18, 18, 18],
  [25, 25, 20, 9, 9, 9],
]
const HARDWARE = 1000000

const manage = ({ arm, operating }: Box): Partial<RobotManage> => ({
  poweron: async () => arm.power.on(),
  startup: async () => arm.power.start(),
  poweroff: async () => arm.power.off(),
  setUnlockProtectiveStop: async () => arm.power.unlock(),
  restartInterfaceBoard: async () => arm.power.restartBoard(),

  freedrive: async (isOn) => arm.guideByHand(isOn),
  isFreedriveEnabled: async () => arm.handGuide.isOn,
  handguideMode: async (axes, frame) => arm.guideByHand(true, axes, frame),
  exitHandguideMode: async () => arm.guideByHand(false),
  // Passes on the present state of the hand guiding, so that new axes or a new frame neither start
  // nor end it.
  setHandguideParams: async (axes, frame) => arm.guideByHand(arm.handGuide.isOn, axes, frame),
  getHandguideFreeAxes: async () => arm.handGuide.axes,
  getHandguideFeature: async () => arm.handGuide.frame,

  setSim: async (isOn) => arm.simulate(isOn),
  getOperationalMode: async () => operating.name,
  setOperationalMode: async (name) => operating.change(name),
  isLinkModeEnabled: async () => operating.isLinked,
  setLinkModeEnable: async (isOn) => operating.link(isOn),
})

function config(box: Box): Partial<RobotConfig> {
  const { arm, options, settings } = box
  // A function, so that the power mode, the wiring and the collision support are read at the time
  // of the call. The three rows of thresholds are joined into one list of 18 numbers, with the row
  // of level 1 first.
  const parameters = (): Record<string, string | undefined> => ({
    hardware_interface_version: box.capabilities.hardwareVersion,
    pc_power_mode: String(Number(settings.now.bootsWithMains)),
    motor_type: 'M32, M32, M32, M14, M14, M14',
    gear_type: 'H25-121, H25-121, H25-121, H14-101, H14-101, H14-101',
    joints_constant: '9.8, 9.8, 9.8, 4.2, 4.2, 4.2',
    'base_func.collision_threshold': `[${COLLISION_THRESHOLDS.flat().join(', ')}]`,
    [WIRING_PARAMETER]: box.terminals.wiring,
    collision_settings: collisionSupportOf(box),
  })

  return {
    getControlBoxType: async () => options.controlBoxType,
    getRobotType: async () => options.robotType,
    getRobotSubType: async () => '',
    async setPayload(mass, cog, aom, inertia) {
      // Written as a negation so that NaN is refused too, which a test for mass < 0 would let
      // pass.
      if (!(mass >= 0)) return Refused.parameters
      const same = isSameLoad(arm.payload, { mass, cog }) ? arm.payload : undefined // it keeps its name
      // What the old payload holds besides survives only if mass and centre are the same. The aom
      // and the inertia are taken from the call in either case.
      arm.payload = { ...same, mass, cog, aom, inertia }
      return 0
    },
    getKinematicsParam: async () => armKinematics, // the arm is built exactly as it was drawn
    getGravity: async () => GRAVITY,
    getTcpOffset: async () => arm.tcpOffset,
    setTcpOffset: async (offset) => arm.mount(offset),
    // A name that isn't in the table gives an empty text, not an error.
    getHardwareCustomParameters: async (name) => parameters()[name] ?? '',
    async setHardwareCustomParameters(text) {
      // Only the exact texts "pc_power_mode = 0" and "pc_power_mode = 1" change the setting. Any
      // other text leaves `value` undefined and is still passed to the hook below.
      const [, value] = /^pc_power_mode = ([01])$/.exec(text) ?? []
      // The value is a text here, so "0" counts as given and sets bootsWithMains to false.
      if (value) settings.set({ bootsWithMains: value === '1' })
      box.emit('hardwareParametersSet', text)
      return 0
    },
    hasJointTorqueSensor: async () => true,
    getSafetyParametersCheckSum: async () => arm.safetyChecksum,
    getCollisionLevel: async () => arm.collisionLevel,
    async setCollisionLevel(level) {
      arm.collisionLevel = level
      return 0
    },
    getSlowDownFraction: async (level) => SLOW_DOWN[level],
    getRobotEmergencyStopSource: async () => arm.power.emergencyStopSource,
    getSafeguardStopType: async () => arm.power.safeguardStop ?? 'None',
  }
}

const state = ({ arm, options }: Box): Partial<RobotState> => {
  // Joins the robot type and a letter for the part: the tool's id is the type followed by -T-0001.
  const idOf = (part: string) => async () => `${options.robotType}-${part}-0001`
  const hardware = async () => HARDWARE

  return {
    getJointPositions: async () => arm.joints,
    getTcpPose: async () => arm.pose,
    isSteady: async () => arm.motion.isSteady,
    getSlowDownLevel: async () => arm.motion.slowDownLevel,
    // One id for each joint, counted from J1, so the list is as long as the joint positions.
    getJointUniqueIds: async () => arm.joints.map((_, i) => `${options.robotType}-J${i + 1}-0001`),
    getJointHardwareVersions: async () => arm.joints.map(() => HARDWARE),
    getToolUniqueId: idOf('T'),
    getToolHardwareVersion: hardware,
    getPedestalUniqueId: idOf('B'),
    getPedestalHardwareVersion: hardware,
    getMasterBoardUniqueId: idOf('M'),
    getMasterBoardHardwareVersion: hardware,
    getSlaveBoardUniqueId: idOf('S'),
    getSlaveBoardHardwareVersion: hardware,
  }
}

/** The arm stops at each target: there is no blending. A motion at a speed ends by an order or at the arm's limits. */
function motion({ arm, program }: Box): Partial<MotionControl> {
  // These functions serve the first order and its resume call alike: resuming gives the same order
  // again, from wherever the arm stands by then.
  const speedJoint: MotionControl['speedJoint'] = (speeds, acceleration) =>
    arm.speedJoint(speeds, acceleration)
  const speedLine: MotionControl['speedLine'] = (speeds, acceleration) =>
    arm.speedLine(speeds, acceleration)
  const moveJoint = (target: number[], acceleration: number, speed: number) =>
    arm.moveJoint(target, acceleration, speed)
  const moveLine = (target: number[], acceleration: number, speed: number) =>
    arm.moveLine(target, acceleration, speed)
  const stop = (deceleration: number) => arm.stop(deceleration)

  /** Moves a group of external axes beside the arm. If that refuses, they don't travel on alone. */
  const withAxes =
    (move: typeof moveJoint): MotionControl['moveJointWithAxisGroup'] =>
    async (target, acceleration, speed, _blend, _time, group, positions) => {
      const { axes } = arm
      // Not awaited yet, because the state of the orders has to be read first, straight after this
      // one was given.
      const starting = axes.move(positions, acceleration, speed, axes.placesIn(group))
      const order = axes.motion.orders
      const refusal = await starting
      // If the axes refuse, the arm gets no order at all and the caller receives their code.
      if (refusal) return refusal
      const code = await move(target, acceleration, speed)
      // Stops the axes only if their last order is still this one. If another came while the arm's
      // move was awaited, its motion is not this call's to end.
      if (code && order === axes.motion.orders) await axes.motion.stop()
      return code
    }

  return {
    async setSpeedFraction(fraction) {
      // Takes 0.01 to 1, both included. The negation refuses NaN as well, and after a refusal the
      // old fraction stays.
      if (!(fraction >= 0.01 && fraction <= 1)) return Refused.speed
      arm.motion.speedFraction = fraction
      return 0
    },
    // Hands out the position that the program noted, not where the arm is now: it may have been
    // moved by hand since.
    getPauseJointPositions: async () => program.pausedAt,
    speedJoint,
    resumeSpeedJoint: speedJoint,
    stopJoint: stop,
    resumeStopJoint: stop,
    speedLine,
    resumeSpeedLine: speedLine,
    stopLine: stop,
    resumeStopLine: stop,
    moveJoint,
    resumeMoveJoint: moveJoint,
    moveLine,
    resumeMoveLine: moveLine,
    moveJointWithAxisGroup: withAxes(moveJoint),
    moveLineWithAxisGroup: withAxes(moveLine),
  }
}

export default subject({
  sdk: (box) => ({
    getRobotManage: manage(box),
    getRobotConfig: config(box),
    getRobotState: state(box),
    getMotionControl: motion(box),
  }),
  // These act on the arm's power directly, without passing through the sdk.
  switches: ({ arm }) => ({
    emergencyStop: () => arm.power.pressEmergencyStop(),
    releaseEmergencyStop: () => arm.power.releaseEmergencyStop(),
  }),
})
