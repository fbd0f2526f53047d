/*
 * Connects the grippers with the rest of the box: records, devices, routes, names, variables,
 * status topic, controller calls, program nodes and test switches. A timer drives `Grippers.look`,
 * without which no enabled gripper would finish its start. Readings and moves reach a device
 * through `working`, so one that is disabled, starting or at fault is treated as absent. The
 * switches go through `deviceOf` instead and reach it in any state.
 */
import { fitsModel, type Setting } from '@/shared/robot/grippers'
import { pause } from '@/shared/waiting/pause'
import type { Box } from '../../box'
import { Refused } from '../../controller/arm-codes'
import { failure } from '../../controller/failure'
import { subject, type ScriptFunctions, type SdkCalls } from '../../subject'
import { catalogueFiles, infoOf } from './catalogue'
import type { Device } from './device'
import { Grippers, type GripperOrder } from './grippers'
import {
  devicesInCell,
  factoryGrippers,
  isComplete,
  VARIABLE_ENDS,
  VARIABLES,
  type GripperRecord,
} from './records'
import { routes } from './routes'

declare module '../../subject' {
  interface InstallationData {
    grippers: GripperRecord[]
  }
  interface LastingState {
    gripperDevices: Device[]
  }
  interface LiveState {
    grippers: Grippers
  }
  // Each `name` is that of a gripper of the installation.
  interface Switches {
    enableGripper(name: string, isEnabled: boolean): void
    /** A status from -2 to -9; 0 ends the fault. */
    setGripperFault(name: string, code: number): void
    setGripperNeverEnables(name: string, neverEnables: boolean): void
    /** `width` in m; null takes the object away. Under a suction cup any width will do. */
    putObjectInGripper(name: string, width: number | null): void
  }
}

const LOOK = 20 // ms
const SCAN_TIME = 1500 // ms
/** What the variables of a gripper hold that doesn't work. */
const AT_REST = { position: 0, object_detection: false, motion_state: false }

/**
 * Two ways to fail: a call that reads throws, since its result has no room for an error, while one
 * that sets or moves returns a code, with 0 for success.
 */
function sdk({ arm, grippers, gripperDevices, options, timers }: Box): SdkCalls {
  // Scripts use the controller's names, so the records are compared by these and not by their own.
  const working = (name: string) =>
    grippers.working(grippers.records.find((one) => grippers.controllerNameOf(one) === name))
  function answering(name: string) {
    const device = working(name)
    if (!device) throw failure('The gripper {} does not answer', name)
    return device
  }
  // Only notes the target; nothing moves before `gripperMove`. Position and angle can thus be set
  // one after the other and then start together. A value out of range leaves the earlier target in
  // place.
  const aim =
    (target: 'position' | 'angle', setting: Setting) => async (name: string, value: number) => {
      const device = working(name)
      if (!device) return Refused.state
      if (!fitsModel(infoOf(device.model)!, setting, value)) return Refused.parameters
      device.targets[target] = value
      return 0
    }

  return {
    getGripperInterface: {
      gripperGetSoftwareVersion: async (name) => `${answering(name).model} 2.4.1`,
      gripperGetHardwareVersion: async (name) => `${answering(name).model} B`,
      gripperGetPosition: async (name) => answering(name).readings.position,
      gripperGetAngle: async (name) => answering(name).readings.angle,
      gripperSetPosition: aim('position', 'stroke'),
      gripperSetAngle: aim('angle', 'angle'),
      // Moves with the presets that the device has at the moment, which are those of the last node
      // that ran or else its defaults.
      async gripperMove(name) {
        const device = working(name)
        device?.move()
        return device ? 0 : Refused.state
      },
      async gripperScanDevices(model, port) {
        await pause(SCAN_TIME / options.pace, timers.signal)
        // Filtered after the pause, so the power and the devices count as they are when the scan
        // ends. It goes by the devices and not by the records, so a gripper that nobody has set up
        // is found too. Finding none is no error: the list is empty and the code still 0.
        const found = gripperDevices.filter(
          (one) => arm.power.isUp && !one.isSilent && one.model === model && one.port === port,
        )
        return [found.map(({ slaveId }) => slaveId), 0]
      },
    },
  }
}

const luaOfNodes = ({ grippers }: Box): ScriptFunctions => ({
  async moveGripper(name: string, order: GripperOrder, waits: boolean) {
    const device = grippers.run(name, order)
    // The move has begun by now, and the program goes on beside it.
    if (!waits) return
    // The program's signal goes along, so that the wait can end with the program.
    while (device.isMoving) await pause(LOOK / 2, this.signal)
    // Looked up again by name, because the record may have changed during the wait. Disabling the
    // gripper stops its device, which ends the loop above, and this turns that into a failure
    // rather than a finished move.
    if (!grippers.working(grippers.named(name))) throw failure('The gripper {} has failed', name)
  },
})

function switches({ grippers }: Box) {
  // Finds a device even if it is at fault; otherwise a fault could be set but not ended. It needs
  // a record that matches a device and throws if there is none.
  function deviceOf(name: string) {
    const device = grippers.deviceOf(grippers.named(name))
    if (!device) throw new Error(`No device is as ${name} says`)
    return device
  }
  return {
    enableGripper: (name: string, isOn: boolean) =>
      void grippers.enable(grippers.named(name), isOn),
    setGripperFault: (name: string, code: number) => void (deviceOf(name).fault = code),
    setGripperNeverEnables: (name: string, isSo: boolean) =>
      void (deviceOf(name).neverEnables = isSo),
    putObjectInGripper: (name: string, width: number | null) =>
      void (deviceOf(name).object = width),
  }
}

export default subject({
  installation: { grippers: factoryGrippers },
  publicFiles: catalogueFiles,
  // Devices are kept apart from the installation, so replacing that doesn't change what hangs on
  // the ports.
  lasting: ({ options }) => ({ gripperDevices: devicesInCell(options.pace) }),
  live: (box) => ({ grippers: new Grippers(box) }),
  names: ({ installation }) => ({
    gripper: () => installation.data.grippers.filter(isComplete).map(({ name }) => name),
  }),
  deviceVariables: ({ grippers }) =>
    Object.fromEntries(
      grippers.records.flatMap((record) => {
        // The variables stay defined while the gripper doesn't work, with values at rest in place
        // of the last readings.
        const readings = grippers.working(record)?.readings ?? AT_REST
        // A variable without a name is left out.
        return VARIABLES.filter((key) => record[key]).map((key) => [
          record[key],
          readings[VARIABLE_ENDS[key]],
        ])
      }),
    ),
  routes,
  sdk,
  luaOfNodes,
  switches,
  // Lists the enabled grippers only. One that doesn't work appears with its name and status code
  // but without readings.
  topics: ({ grippers }) => ({
    gripper_status: () =>
      grippers.records
        .filter(({ enable }) => enable)
        .map((record) => ({
          name: grippers.controllerNameOf(record),
          status_code: grippers.statusOf(record),
          ...grippers.working(record)?.readings,
        })),
  }),
  on: ({ grippers, timers }) => ({
    started: () => void timers.every(LOOK, () => grippers.look()),
    // Pending starts go by the ids of the old records and mean nothing for the new ones.
    installationReplaced: () => grippers.forgetStarts(),
  }),
  since: { grippers: ['/api/installation/general/gripper/'] },
})
