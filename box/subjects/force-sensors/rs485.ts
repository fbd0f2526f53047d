/*
 * Stores the setting of a force sensor on the tool's port and keeps the TCP list in step with it.
 * A new setting is checked first, then written together with the TCPs in a single `set`, so a
 * refusal leaves both as they were. Apart from that, a timer compares the sensor's state with that
 * of the last look and reports the differences.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { TcpEntry } from '@/shared/wire/installation'
import type { Pose } from '@/shared/wire/robot'
import type { Rs485SensorSetting } from '@/shared/wire/tool-io'
import type { Box } from '../../box'
import { isSixNumbers } from '../../controller/arm'
import { noPose } from '../../doors/refusal'
import { flangeOf } from './sensor'

const TCP_ID = 'force-sensor'

/** The sensor's own is the default while the sensor is enabled, and goes with it. */
function withSensorTcp(tcps: TcpEntry[], offset?: Pose): TcpEntry[] {
  const others = tcps.filter(({ id }) => id !== TCP_ID)
  if (!offset) {
    // If the sensor's own TCP is the only one, it stays with a zero offset, so that the list
    // doesn't become empty.
    if (!others.length) return tcps.map((tcp) => ({ ...tcp, offset: NO_OFFSET }))
    const hasDefault = others.some(({ isDefault }) => isDefault)
    return hasDefault ? others : others.with(0, { ...others[0], isDefault: true })
  }
  // With "Sensor" taken the name becomes "Sensor_", then "Sensor__".
  let name = 'Sensor'
  while (others.some((tcp) => tcp.name === name)) name += '_'
  const own = { id: TCP_ID, name, offset, isDefault: true }
  return [...others.map((tcp) => ({ ...tcp, isDefault: false })), own]
}

/** False: it can't be enabled, and all stays as it was. */
export function setRs485Sensor(box: Box, wanted: Rs485SensorSetting) {
  const { isActivate, type = '', brand = '', model = '', pose = NO_OFFSET } = wanted
  if (!isSixNumbers(pose)) throw noPose()
  const rs485Sensor = { isActivate, type, brand, model, pose }
  const flange = flangeOf(rs485Sensor)
  if (isActivate && (!flange || box.forceSensor.isRefused)) return false

  const { tcps, rs485Sensor: before } = box.installation.data
  // Compared by their numbers. A setting that leaves the flange in place leaves the TCPs alone
  // too, so a default that was chosen since then survives.
  const hasMoved = String(flange) !== String(flangeOf(before))
  box.installation.set({ rs485Sensor, tcps: hasMoved ? withSensorTcp(tcps, flange) : tcps })
  return true
}

/** Tells when a sensor was mounted or taken off, and when it begins or ceases to answer. */
export function reportSensor({ installation, forceSensor, reports, timers }: Box) {
  const mounted = () => {
    const { rs485Sensor } = installation.data
    return rs485Sensor.isActivate ? JSON.stringify(rs485Sensor) : ''
  }
  // The state at the start counts as told, so only later changes are reported.
  let told = { mounted: mounted(), answers: forceSensor.answers }
  timers.every(100, () => {
    const now = { mounted: mounted(), answers: forceSensor.answers }
    if (now.mounted !== told.mounted) reports.send(now.mounted ? 30419 : 30420, 'INFO', 'Robot')
    if (now.answers !== told.answers) reports.send(30432, 'INFO', 'Robot', now.answers)
    told = now
  })
}
