import { subject } from '../subject'

/** Edits of the safety settings reach the controller only when they are applied. */
export default subject({
  routes: ({ installation, log }) => ({
    'POST /api/installation/safety/check-crc': ({ fileName, path = '/' }) =>
      installation.enforces(fileName, path),
    'PUT /api/installation/safety/apply'() {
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
