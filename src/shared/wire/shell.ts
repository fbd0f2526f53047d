import type { UsbDriveEntry } from '../robot/machine'
import type { OperationalMode } from '../robot/constants'

/** Of the operating modes, of an administrator, or of the safety settings. */
export type PasswordType = 'SettingPwd_OpModePwd' | 'SettingPwd_AdminPwd' | 'SettingPwd_SafetyPwd'

declare global {
  interface BoxApi {
    'GET /api/settings/password/findOne': (password: { type: PasswordType }) => {
      hasPwd: boolean | 0 | 1
    }
    'POST /api/settings/password/verify': (password: {
      type: PasswordType
      pwd: string
    }) => boolean | 0 | 1
    /** Of the password goes the digest, in upper-case hexadecimal. */
    'POST /api/expert/login': (digest: { password: string }) => number
    'POST /api/settings/preferences/set-operation-model': (mode: {
      operationalMode?: OperationalMode
      linkMode?: boolean
    }) => void
    'POST /api/settings/preferences/set-primary-hmi': (pendant: { type: string }) => void

    'GET /api/update/disk-avail-space': () => { availProportion: number }
    'GET /api/import/getDiskName': () => UsbDriveEntry[] | null
    /** False: the last update was interrupted. */
    'GET /api/firmware/firmware-process-status': () => boolean | undefined
  }
}
