/*
 * Ties the force sensor into the box: routes serve the sensor choice, the chart settings and the
 * recording, SDK calls give readings and calibrations, and switches disturb the sensor. These
 * share one `ForceSensor` and one `Recording` as live state, while the chosen sensor and the chart
 * lie in the installation and the starting offsets in the settings. A calibration only returns
 * what it finds: the offsets in use change when a client hands them to `setTcpForceOffset`, and
 * that call doesn't touch the stored ones.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { gates } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import type { Pose } from '@/shared/wire/robot'
import {
  ForceSensorChartDataType as DataType,
  type ForceSensorChartSetting,
  type Rs485SensorSetting,
  type Wrench,
} from '@/shared/wire/tool-io'
import type { Box } from '../../box'
import { isSixNumbers } from '../../controller/arm'
import { Refused } from '../../controller/arm-codes'
import { subject, type Routes, type SdkCalls } from '../../subject'
import { findLoadAndOffsets, findOffsets } from './calibration'
import { catalogue, catalogueFiles, fileOf, modelOf } from './catalogue'
import { Recording } from './recording'
import { reportSensor, setRs485Sensor } from './rs485'
import { BUILT_IN, ForceSensor, NO_WRENCH } from './sensor'

declare module '../../subject' {
  interface InstallationData {
    rs485Sensor: Rs485SensorSetting
    forceChart: ForceSensorChartSetting
  }
  interface Settings {
    /** The zero offsets with which the controller starts. */
    forceSensorZero: Wrench
  }
  interface LiveState {
    forceSensor: ForceSensor
    forceRecording: Recording
  }
  interface Switches {
    /** With six axes the arm can be guided along chosen axes only. */
    buildInForceSensor(axes?: 1 | 6): void
    pushTool(wrench: number[]): void
    silenceForceSensor(isSilent: boolean): void
    shakeForceSensor(isShaking: boolean): void
    refuseForceSensor(isRefused: boolean): void
    setRecordingLimit(seconds: number): void
  }
}

/**
 * Matches only a text that consists of just this section, with saving to flash switched on and the
 * zeros as its last entry. Anything else gives no match and leaves the stored offsets alone.
 */
const STORED_ZERO = /^\[tool_ftsensor_zero]\s+save_to_flash = true\s+ftsensor_zero = \[(.*)]$/

/**
 * Joins the stored chart with what is worked out at each request: the data type and whether a
 * recording runs. The torque range is left out for an interface version that doesn't pass the
 * gate.
 */
function chartOf({ installation, options, forceRecording }: Box) {
  const chart = installation.data.forceChart
  const { torqueControlSensorYMax: _max, torqueControlSensorYMin: _min, ...withOneRange } = chart
  // Undefined for a feature other than base and tool, which the `??` below turns into
  // REMOVED_NOT_TOOL. The source is looked at first: 'Raw' with 'base' still gives RAW_TOOL, and
  // only another source with 'base' gives REMOVED_BASE.
  const removed = { base: DataType.REMOVED_BASE, tool: DataType.REMOVED_TOOL }[chart.featureId]
  return {
    ...(checkVersion(options.interfaceVersion, ...gates.sensorConnection) ? chart : withOneRange),
    chartDataType:
      chart.dataSource === 'Raw' ? DataType.RAW_TOOL : (removed ?? DataType.REMOVED_NOT_TOOL),
    isRecording: forceRecording.isOn,
  }
}

function routes(box: Box): Routes {
  const { installation, forceRecording } = box
  return {
    'GET /api/installation/general/toolIo/rs485-sensor-list': () => catalogue,
    'GET /api/installation/general/toolIo/rs485-sensor-setting'() {
      // The setting goes out even if it fits no model; `urdf` is then undefined.
      const model = modelOf(installation.data.rs485Sensor)
      return { ...installation.data.rs485Sensor, urdf: model && fileOf(model, 'urdf') }
    },
    'POST /api/installation/general/toolIo/set-rs485-sensor': (sensor) =>
      setRs485Sensor(box, sensor),
    'GET /api/installation/general/toolIo/embedded-ft-sensor-info': ({ model }) => ({
      range: BUILT_IN[model]?.range ?? [],
    }),
    'GET /api/installation/general/toolIo/query-force-sensor-chart-setting': () => chartOf(box),
    'POST /api/installation/general/toolIo/set-force-sensor-chart-setting'(chart) {
      // Merged over the stored chart, so a request with only some of the fields keeps the others.
      installation.set({ forceChart: { ...installation.data.forceChart, ...chart } })
      return true
    },
    'POST /api/installation/general/toolIo/start-record'() {
      forceRecording.start()
      return true
    },
    'POST /api/installation/general/toolIo/stop-record'() {
      forceRecording.stop()
      return true
    },
  }
}

function sdk({ arm, forceSensor: sensor }: Box): SdkCalls {
  // Reads the TCP offset and the mount at the time of the call, not of the readings. The poses
  // must therefore have been taken with the TCP that is still active, or gravity is turned into
  // the wrong frame. Without a selected sensor the mount counts as the flange itself.
  const measurement = (forces: Wrench[], poses: Pose[]) => ({
    forces,
    poses,
    tool: arm.tcpOffset,
    mount: sensor.selected?.mount ?? NO_OFFSET,
  })
  /** All zeros say that the poses determine nothing. */
  function estimate(forces: Wrench[], poses: Pose[]): [Wrench, number[], number] {
    const found = findLoadAndOffsets(measurement(forces, poses))
    return found ? [found.offsets, found.cog, found.mass] : [NO_WRENCH, [0, 0, 0], 0]
  }

  return {
    getRobotConfig: {
      getSelectedTcpForceSensorName: async () => sensor.selected?.name ?? '',
      getTcpForceOffset: async () => sensor.offsets,
      async setTcpForceOffset(offsets) {
        // Returns before the assignment, so refused offsets leave the old ones in use.
        if (!isSixNumbers(offsets)) return Refused.dimension
        sensor.offsets = offsets
        return 0
      },
    },
    getRobotState: {
      getTcpForceSensorStatus: async (name) =>
        sensor.answers && [sensor.selected?.name, sensor.selected?.id].includes(name),
      getTcpForceSensors: async () => sensor.raw(),
    },
    getRobotAlgorithm: {
      calibrateTcpForceSensor: async (forces, poses) => estimate(forces, poses),
      // The same estimate as above; the two further results are constants and say nothing about
      // its quality.
      calibrateTcpForceSensor2: async (forces, poses) => [...estimate(forces, poses), [0, 0], 0],
      async calibrateTcpForceSensor3(forces, poses, mass, cog) {
        // The load is told here, not sought, so even poses that are much alike give offsets.
        // Refused are an empty measurement, readings and poses that don't pair up or lack six
        // numbers, and a centre of gravity that isn't three long.
        const offsets = findOffsets(measurement(forces, poses), { mass, cog })
        return offsets ? [offsets, 0] : [NO_WRENCH, Refused.parameters]
      },
    },
  }
}

export default subject({
  installation: {
    rs485Sensor: { isActivate: false, type: '', brand: '', model: '', pose: NO_OFFSET },
    forceChart: {
      dataSource: 'Raw',
      featureId: 'tool',
      forceControlSensorXLength: 10,
      forceControlSensorYMax: 30,
      forceControlSensorYMin: -30,
      torqueControlSensorYMax: 1.5,
      torqueControlSensorYMin: -1.5,
    },
  },
  settings: { forceSensorZero: NO_WRENCH },
  publicFiles: catalogueFiles,
  live: (box) => ({ forceSensor: new ForceSensor(box), forceRecording: new Recording(box) }),
  routes,
  sdk,
  topics: ({ forceSensor }) => ({
    actual_TCP_force_sensor: () => forceSensor.raw(),
    actual_TCP_force: () => forceSensor.withoutOffsets(),
  }),
  on: (box) => ({
    started: () => reportSensor(box),
    hardwareParametersSet(text) {
      // A text that doesn't match gives undefined, and `isSixNumbers` keeps that and lists of
      // another length out of the settings. The offsets in use stay as they are until the next
      // start.
      const zero = STORED_ZERO.exec(text)?.[1].split(',').map(Number)
      if (isSixNumbers(zero)) box.settings.set({ forceSensorZero: zero })
    },
  }),
  switches: (box) => ({
    buildInForceSensor(axes = 6) {
      box.switches.setCapabilities({ embeddedFtsensor: `FT${axes}` })
      box.settings.set({ constrainedFreeDrive: 'open' })
    },
    pushTool(wrench) {
      if (!isSixNumbers(wrench)) throw new Error('A push has three forces and three torques')
      // Replaces the push before it instead of adding to it, so six zeros take it away.
      box.forceSensor.push = wrench
    },
    silenceForceSensor: (isSilent) => void (box.forceSensor.isSilent = isSilent),
    shakeForceSensor: (isShaking) => void (box.forceSensor.isShaking = isShaking),
    refuseForceSensor: (isRefused) => void (box.forceSensor.isRefused = isRefused),
    // Compared at each sample, so a new limit also counts for a recording that is already running.
    setRecordingLimit: (seconds) => void (box.forceRecording.limit = seconds),
  }),
})
