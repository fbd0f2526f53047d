/*
 * Answers the pages' requests about cameras: the catalogue, the list of records, their editing, a
 * connection test and a photo. Changes go through the installation as whole new records or lists,
 * not by altering the stored ones. What is sent back passes through `configOf`, so a stored
 * calibration stays inside the box.
 */
import { randomUUID } from 'node:crypto'
import { isValidIP } from '@/shared/formats/addresses'
import { nextFreeName } from '@/shared/formats/names'
import { CUSTOM_BRAND } from '@/shared/robot/cameras'
import type { SentCamera } from '@/shared/wire/cameras'
import type { Box } from '../../box'
import { emptyName, noAddress, Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { boardFor, RED_FRAME } from './board'
import { CATALOGUE, modelOf, referenceTypeOf } from './catalogue'
import { pictureOf } from './picture'
import { configOf, newRecord, type CameraRecord } from './records'

const HIGHEST_PORT = 65535

/** The old record with what a page may set. What follows from the driver goes with the driver. */
function edited(old: CameraRecord, sent: SentCamera): CameraRecord {
  const { name, brand, driverPath: driver, ip, port } = sent
  // The page calls the driver `driverPath`, the record `driver`. The id comes from the old record,
  // so an update can't change it.
  const entered = { id: old.id, name, brand, driver, ip, port }
  // With the same driver the calibration and the derived fields survive, even if address or port
  // change. Going from vuro-eye to sw-300 falls through to the lines below, which build a record
  // without a calibration.
  if (brand === old.brand && driver === old.driver) return { ...old, ...entered }
  const expandType = modelOf(entered)?.expandType ?? ''
  return { ...entered, expandType, poseReferenceType: referenceTypeOf(entered) }
}

function check(camera: CameraRecord) {
  const { name, brand, driver, ip } = camera
  // Text that isn't a number becomes NaN and fails the integer test below, as do 80.5 and 70000.
  const port = Number(camera.port)
  if (!name.trim()) throw emptyName()
  // A record without a driver passes, so an unfinished camera can be saved; a custom brand may
  // name a driver that the catalogue lacks.
  if (driver && brand !== CUSTOM_BRAND && !modelOf(camera))
    throw new Refusal(400, 'There is no such driver', '驱动不存在')
  if (ip && !isValidIP(ip)) throw noAddress()
  if (!Number.isInteger(port) || port < 0 || port > HIGHEST_PORT)
    throw new Refusal(400, 'A port is a whole number from 0 to 65535', '端口须为 0 到 65535 的整数')
}

export const routes = ({ cameras, cameraCell, installation, arm }: Box): Routes => ({
  'GET /api/installation/general/camera/config-list': () => CATALOGUE,
  'GET /api/installation/general/camera/user-list': () => cameras.records.map(configOf),
  'GET /api/installation/general/camera/pose-reference-type': ({ brand, driverPatch }) =>
    referenceTypeOf({ brand, driver: driverPatch }),

  'POST /api/installation/general/camera/new'() {
    const names = cameras.records.map(({ name }) => name)
    const added = newRecord(randomUUID(), nextFreeName(names, 'Camera'))
    installation.set({ cameras: [...cameras.records, added] })
    return configOf(added)
  },
  'POST /api/installation/general/camera/delete'({ id }) {
    const gone = cameras.found(id)
    // Compares by identity, so `found` must give the very object that the list holds.
    installation.set({ cameras: cameras.records.filter((record) => record !== gone) })
    return true
  },
  'POST /api/installation/general/camera/update'(sent) {
    const record = edited(cameras.found(sent.id), sent)
    // Must come before `replace`: a refusal then leaves the old record untouched.
    check(record)
    cameras.replace(record)
    return true
  },

  'POST /api/installation/general/camera/test-driver-connect': (sent) =>
    cameras.answers({ ...sent, driver: sent.driverPath }),
  'POST /api/installation/general/camera/take-photo'({ id, needBoundingBox }) {
    if (!cameras.answers(cameras.found(id)))
      throw new Refusal(400, 'The camera does not answer', '相机无响应')
    // The board is placed by the real mounting and the present joints, so the photo changes as the
    // arm moves.
    const board = boardFor(cameraCell.mount, arm.joints)
    return pictureOf(cameras.frame, [board], needBoundingBox ? RED_FRAME : undefined)
  },
})
