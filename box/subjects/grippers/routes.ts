/*
 * Answers the requests that list, add, change, enable and delete grippers. Changes to a setup pass
 * through checked, which refuses incomplete data, a name in use or an ID taken on the same port
 * before anything is stored. Records live in the installation, while the devices are reached
 * through grippers, so several routes must update both. Saving presets and sending them to the
 * device are two separate requests.
 */
import { randomUUID } from 'node:crypto'
import { usersOf } from '@/program/model/references'
import { nextFreeName } from '@/shared/formats/names'
import type { GripperPresets, GripperSetup } from '@/shared/wire/grippers'
import type { Identifier } from '@/shared/wire/identifier'
import { namesOutside } from '../../backend/tree/world'
import type { Box } from '../../box'
import { isSixNumbers } from '../../controller/arm'
import { emptyName, nameUsed, Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { CATALOGUE } from './catalogue'
import { fitsPresets, outOfRange } from './grippers'
import { configOf, firstPresets, isComplete, newRecord, VARIABLES } from './records'

const idUsed = () =>
  new Refusal(400, 'Another device on this port has that ID', '该串口上已有设备使用此 ID')
const incomplete = () => new Refusal(400, 'The gripper is not fully configured', '夹爪配置不完整')

/**
 * Picks the five presets by name, so that other fields of a request, such as enable, can't slip
 * into the record.
 */
const presetsIn = ({
  workMode,
  force,
  velocityPercent,
  torquePercent,
  rVelocityPercent,
}: GripperPresets) => ({ workMode, force, velocityPercent, torquePercent, rVelocityPercent })

const isId = (id: number) => Number.isInteger(id) && id >= 1 && id <= 255

export function routes(box: Box): Routes {
  const { grippers, installation, named } = box

  function found(id: Identifier) {
    const record = grippers.records.find((one) => one.id === id)
    if (!record) throw new Refusal(400, 'There is no such gripper', '夹爪不存在')
    return record
  }

  // A name counts as taken if the box has it as a variable or the names from outside include it.
  const isVariable = (name: string) =>
    named.has('variable', name) || !!namesOutside(box, 'variable')?.includes(name)
  function freeVariable(usual: string) {
    const tried: string[] = []
    let name = usual
    // nextFreeName sees only the names tried so far, not all that are in use. Each candidate joins
    // the list before it is tested, so the next pass must come up with another one.
    while (isVariable(name)) tried.push((name = nextFreeName(tried, usual)))
    return name
  }

  /** Only what a setup is made of. */
  function checked(given: GripperSetup, id?: Identifier): GripperSetup {
    const { name, model, deviceName, mountPose, enableCollision } = given
    // The ID may come as text. An empty one becomes 0, which is refused below, and what is stored
    // is a number.
    const slaveId = Number(given.slaveId)
    const setup = { name, model, deviceName, slaveId, mountPose, enableCollision }
    // A gripper that is being changed is left out, so it may keep its own name and ID. When one is
    // added there is no id and the setup is compared with every record.
    const others = grippers.records.filter((one) => one.id !== id)
    if (!name.trim() || !isComplete(setup) || !isId(slaveId) || !isSixNumbers(mountPose))
      throw incomplete()
    // Names are compared in the controller's form, so two that look different still clash if that
    // form is the same.
    const asKnown = grippers.controllerNameOf(setup)
    if (others.some((one) => grippers.controllerNameOf(one) === asKnown)) throw nameUsed()
    // The same ID on another port is no clash.
    if (others.some((one) => one.deviceName === deviceName && Number(one.slaveId) === slaveId))
      throw idUsed()
    return setup
  }

  return {
    'GET /api/installation/general/gripper/query-all': () => grippers.records.map(configOf),
    'GET /api/installation/general/gripper/query-by-id': ({ id }) => configOf(found(id)),
    'GET /api/installation/general/gripper/get-conf-list': () => CATALOGUE,
    'GET /api/installation/general/gripper/guess-name': () =>
      nextFreeName(
        grippers.records.map(({ name }) => name),
        'Gripper',
      ),
    'GET /api/installation/general/gripper/query-used-in-program': ({ id }) =>
      usersOf(box.openProgram.nodes, { sort: 'gripper', name: found(id).name }).length > 0,

    'POST /api/installation/general/gripper/add'(given) {
      const added = newRecord(randomUUID(), checked(given), freeVariable)
      installation.set({ grippers: [...grippers.records, added] })
      return true
    },
    'POST /api/installation/general/gripper/update'({ id, ...given }) {
      // Both can throw, and they run before the first change, so a refused request leaves the
      // record as it was.
      const [old, setup] = [found(id), checked(given, id)]
      // An incomplete record has no variable names yet, so it is built anew, with names, first
      // presets and enable off.
      if (!isComplete(old)) return grippers.change(old, newRecord(id, setup, freeVariable))
      // The variables keep their names even if the gripper gets another one. The presets start
      // afresh only when the model changes, because their range depends on it.
      grippers.change(old, {
        ...setup,
        ...(setup.model !== old.model && firstPresets(setup.model)),
      })
      // Looked up again after the change, as the steps below compare the record before with the
      // record after.
      const now = found(id)
      if (!old.enable) return true
      const device = grippers.working(now)
      // With no working device, or another one than before, the gripper has to be enabled anew,
      // and the answer is that of enable.
      if (!device || device !== grippers.deviceOf(old)) return grippers.enable(now, true)
      // As text the poses are compared by their numbers. Comparing the arrays themselves would
      // find them different whenever they are two objects.
      const hasNewTip = !old.enableCollision || String(old.mountPose) !== String(now.mountPose)
      if (now.enableCollision && hasNewTip) grippers.makeTipDefault(now)
      return true
    },
    'POST /api/installation/general/gripper/delete'({ id }) {
      const gone = found(id)
      // The device is looked up and stopped while its record is still in the installation.
      grippers.deviceOf(gone)?.stop()
      installation.set({ grippers: grippers.records.filter((one) => one !== gone) })
      return true
    },

    'POST /api/installation/general/gripper/enable'({ id, enable, needCallControl = true }) {
      const record = found(id)
      if (enable && !isComplete(record)) throw incomplete()
      // Without needCallControl only the flag in the record changes and grippers.enable isn't
      // called.
      return needCallControl ? grippers.enable(record, enable) : grippers.change(record, { enable })
    },
    'POST /api/installation/general/gripper/change-slave-id'({ id, slaveId: given }) {
      const record = found(id)
      // The record with the new ID passes the same checks as a whole setup, so 0, 256 or the ID of
      // another record on this port is refused.
      const { slaveId } = checked({ ...record, slaveId: given }, id)
      const device = grippers.working(record)
      if (!device || !configOf(record).modelInfo?.enable_reset_id) return false
      // Devices on the port are checked as well as records, since a device can be there without
      // having a record.
      const others = box.gripperDevices.filter((one) => one !== device && one.port === device.port)
      if (others.some((one) => one.slaveId === slaveId)) throw idUsed()
      // Device and record take the new ID in one go, after the last check that could refuse it.
      Object.assign(device, { slaveId, isSilent: true })
      return grippers.change(record, { slaveId })
    },

    'POST /api/installation/general/gripper/rename-variable'({ id, ...names }) {
      const record = found(id)
      // Only names that change are checked. An unchanged one is in use by this very gripper and
      // would be refused.
      const changed = VARIABLES.filter((key) => names[key] !== record[key])
      const fresh = changed.map((key) => names[key])
      if (fresh.some((name) => !name.trim())) throw emptyName()
      // The set catches two new names that are equal: a, a and b make a set of 2, fewer than 3.
      if (fresh.some(isVariable) || new Set(fresh).size < fresh.length) throw nameUsed()
      return grippers.change(record, Object.fromEntries(changed.map((key) => [key, names[key]])))
    },
    'POST /api/installation/general/gripper/change-setting'({ id, ...given }) {
      const record = found(id)
      if (!fitsPresets(record.model, given)) throw outOfRange()
      return grippers.change(record, presetsIn(given))
    },
    'POST /api/installation/general/gripper/apply-setting'({ id }) {
      const device = grippers.working(found(id))
      // The presets come from the record, so change-setting has to store them first. Without a
      // working device nothing is sent and the answer is false.
      if (device) device.presets = presetsIn(found(id))
      return !!device
    },
  }
}
