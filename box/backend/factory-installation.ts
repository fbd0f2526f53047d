/*
 * Builds the values that a new installation starts with, among them its safety settings. Home and
 * the joint limits are read from the arm's configuration and the external axes from the
 * controller's axis group, so they follow those. `factorySafety` is a part of
 * `factoryInstallation`, and small builders fill in the repeated records. Several records share
 * the same arrays, so nothing here may be changed in place: a change has to put new values in a
 * copy.
 */
import type {
  ExternalAxisGroup,
  ExternalAxisRecord,
  Feature,
  Obstacle,
  SafetyIoSetting,
  SafetyPlane,
  TcpEntry,
  ToolPosition,
} from '@/shared/wire/installation'
import type { Joints } from '@/shared/wire/robot'
import type { PayloadEntry } from '@/shared/wire/payloads'
import type { JointLimitSet, RobotLimitProfile } from '@/shared/wire/safety'
import { builtInActions } from '@/shared/robot/io-actions'
import { armConfiguration } from '../controller/arm-configuration'
import { axisGroup } from '../controller/axes'

/**
 * One array serves as pose and as offset of several records; writing into one would move the
 * others too.
 */
const NOWHERE = [0, 0, 0, 0, 0, 0]
const { joint } = armConfiguration.Joint
const { q_home } = armConfiguration.Geometry
/**
 * These three lists keep the order of the configured joints, so an index means the same joint in
 * each.
 */
const lowest = joint.map(({ min_limit }) => min_limit)
const highest = joint.map(({ max_limit }) => max_limit)
const fastest = joint.map(({ v_max }) => v_max)

/**
 * The centre of gravity lies on the z axis. None is the default until the caller spreads the
 * record and overrides `isDefault`.
 */
const payload = (name: string, mass: number, z: number): PayloadEntry => ({
  name,
  mass,
  cog: [0, 0, z],
  aom: [0, 0, 0],
  inertiaMatrix: Array(9).fill(0),
  isDefault: false,
})

const point = (id: string, name: string, pose: number[]): Feature => ({
  id,
  name,
  type: 'Point',
  hasDefined: true,
  pose,
  tcpOffset: NOWHERE,
})

/**
 * The share scales all eight values, and reduced mode gets half of the result. With 0.25 the first
 * value is 300 × 0.25 = 75, reduced 37.5.
 */
const limits = (type: string, share: number): RobotLimitProfile => {
  const normal = [300, 40, 0.4, 0.5, 1.5, 250, 1.5, 250].map((value) => value * share)
  return { type, normal, reduced: normal.map((value) => value / 2) }
}
/**
 * The names tell how much is restricted, not how much is allowed: `most` has the smallest share,
 * hence the lowest limits.
 */
export const limitPresets = {
  most: limits('Most', 0.25),
  more: limits('More', 0.5),
  less: limits('Less', 0.75),
  least: limits('Least', 1),
}
/**
 * In the order of the eight values of a profile. The tightest preset just fits: its third reduced
 * value is 0.4 × 0.25 / 2 = 0.05, which is the minimum, so a smaller share would fall below it.
 */
export const limitRange = {
  min: [10, 2, 0.05, 0.05, 0.1, 20, 0.1, 20],
  max: [600, 80, 0.8, 1, 5, 500, 5, 500],
}

/** Each signal has two channels, at opposite places of the terminals. */
const signals = (pin: string, count: number, prefix: string, actions: object): SafetyIoSetting[] =>
  Array.from({ length: count }, (_, ioNum) => ({
    ioNum,
    ioName: `${pin}${ioNum},${pin}${ioNum + count}`,
    actionName: `${prefix}_unassigned`,
    actionEnum: 0,
    actionList: Object.keys(actions).map(Number).filter(Number.isInteger),
  }))

/**
 * Normal and reduced mode both begin with the arm's full range of positions; only the speeds are
 * halved for reduced mode.
 */
const jointLimits: JointLimitSet = {
  jointMinPositions: lowest,
  jointMaxPositions: highest,
  jointMaxVelocity: fastest,
  normalMin: lowest,
  normalMax: highest,
  reducedMin: lowest,
  reducedMax: highest,
  speedlimitNormal: fastest,
  speedlimitReduced: fastest.map((speed) => speed / 2),
  reducedModeDisable: false,
}

/** The rest follows from their features. */
export type PlaneSetting = Omit<
  SafetyPlane,
  | 'feature_name'
  | 'feature_pose'
  | 'needRefresh'
  | 'plane_normal'
  | 'distance_to_origin'
  | 'parameter'
>
/**
 * Pose and size are left out, since the six bounds describe the box: the pillar measures 0.1 by
 * 0.2 by 0.5.
 */
export type ObstacleSetting = Omit<
  Obstacle,
  'feature_name' | 'feature_pose' | 'needRefresh' | 'pose' | 'size'
>

/** What the controller enforces, from the moment it is applied. */
export interface Safety {
  jointLimits: JointLimitSet
  robotLimits: RobotLimitProfile
  safetyHome: Joints
  io: { inputIoSetting: SafetyIoSetting[]; outputIoSetting: SafetyIoSetting[] }
  /**
   * Planes and obstacles point to a feature by its `feature_id`, so the ids used here must exist
   * among the installation's `features`.
   */
  planes: PlaneSetting[]
  obstacles: ObstacleSetting[]
  toolPositions: ToolPosition[]
}

/**
 * The eight signals of a kind are numbered from 0, and the second channel is 8 further on: input 0
 * is named "SI0,SI8", input 7 "SI7,SI15".
 */
export const factorySafety: Safety = {
  jointLimits,
  robotLimits: limitPresets.least,
  safetyHome: q_home,
  io: {
    inputIoSetting: signals('SI', 8, 'input', builtInActions.safetyInputActions),
    outputIoSetting: signals('SO', 8, 'output', builtInActions.safetyOutputActions),
  },
  planes: [
    {
      id: 'floor',
      plane_name: 'Floor',
      visible: true,
      feature_id: 'base',
      restriction: 'BOTH',
      restrict_elbow: false,
      displacement: -0.05,
      inverse: false,
    },
  ],
  obstacles: [
    {
      id: 'pillar',
      name: 'Pillar',
      visible: true,
      feature_id: 'table',
      restrict_elbow: false,
      disable: false,
      x_minus: -0.4,
      x_plus: -0.3,
      y_minus: -0.1,
      y_plus: 0.1,
      z_minus: 0,
      z_plus: 0.5,
    },
  ],
  toolPositions: [
    { toolId: 'flange', toolName: 'Flange', toolRadius: 0.05, position: [0, 0, 0], tcpId: '' },
    { toolId: 'gripper', toolName: 'Gripper', toolRadius: 0.06, position: [0, 0, 0.1], tcpId: '' },
  ],
}

/**
 * The index of an axis picks its distances, so the configured limits must be in the same order as
 * the axis names.
 */
const externalAxes = axisGroup.axes.map((name, axis): ExternalAxisRecord => ({
  id: name,
  name,
  type: name === 'Turntable' ? 0 : 1,
  featureId: '',
  minDistance: axisGroup.limits.min[axis],
  maxDistance: axisGroup.limits.max[axis],
  maxSpeed: 1,
  maxAcc: 1.5,
  tickPerMeter: 100_000,
  hasDefined: true,
}))

/**
 * Files of installations are filled in from the factory's values and checked against this type, so
 * a new field needs a factory value for older files to open.
 */
export interface InstallationData {
  tcps: TcpEntry[]
  payloads: PayloadEntry[]
  features: Feature[]
  home: Joints
  /**
   * `autoLoad` is a text: 'false' is truthy and has to be compared, not tested.
   */
  startup: { autoLoad: string; defaultProgram: string; defaultProgramName: string }
  axisGroups: ExternalAxisGroup[]
  safety: Safety
}

/**
 * Both axis groups hold the same list of axes and have its first as primary.
 */
export const factoryInstallation: InstallationData = {
  tcps: [
    { id: 'tcp', name: 'TCP', offset: NOWHERE, isDefault: true },
    { id: 'gripper', name: 'Gripper', offset: [0, 0, 0.12, 0, 0, 0], isDefault: false },
  ],
  payloads: [
    { ...payload('Empty hand', 0, 0), isDefault: true },
    payload('Gripper', 0.85, 0.06),
    payload('Gripper and part', 2.1, 0.09),
  ],
  features: [
    { ...point('base', 'Base', NOWHERE), type: 'Base' },
    { ...point('tool', 'Tool', NOWHERE), type: 'Tool' },
    point('table', 'Table', [0.45, -0.2, 0, 0, 0, Math.PI / 2]),
  ],
  home: q_home,
  startup: { autoLoad: 'false', defaultProgram: '', defaultProgramName: '' },
  axisGroups: ['All', axisGroup.name].map((name) => ({
    groupId: name,
    groupName: name,
    primaryAxisName: axisGroup.axes[0],
    children: externalAxes,
  })),
  safety: factorySafety,
}
