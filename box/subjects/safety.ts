/*
 * Checks, applies or drops the edited safety settings, and hands the checksum to the arm once they
 * are in force.
 */
import { RobotPoweredModeType } from '@/shared/robot/constants'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'
import { refuseIllegalLimits } from './safety-limits/records'

/** Edits of the safety settings reach the controller only when they are applied. */
export default subject({
  routes: ({ arm, installation, log }) => ({
    'POST /api/installation/safety/check-crc': ({ fileName, path = '/' }) =>
      installation.enforces(fileName, path),
    'PUT /api/installation/safety/apply'({ confirm }) {
      // Without confirm the edits are given up: the settings in force replace them.
      if (!confirm) {
        installation.setSafety(installation.inForce)
        return true
      }
      refuseIllegalLimits(installation.data.safety)
      // In a powered mode this passes only when the settings in memory are the ones already
      // enforced.
      if (RobotPoweredModeType.includes(arm.power.mode) && !installation.enforces('MEMORY', '/'))
        throw new Refusal(400, 'Power the robot off first', '请先关闭机器人电源')
      installation.apply()
      log.add('INFO', 'Safety settings applied')
      return true
    },
  }),
  on: ({ arm, installation }) => ({
    safetyApplied() {
      arm.safetyChecksum = installation.checksumInForce
    },
  }),
})
