/** What is built into the box and the arm. */
declare global {
  interface BoxApi {
    /** Whether the serial numbers are still missing. */
    'GET /api/settings/robot-component/check ': () => {
      needEntryRobotSerialNum: boolean
      needEntryCbSerialNum: boolean
    }
    /** `type` 1: of an arm, 2: of a control box. */
    'POST /api/settings/dev-ser-num/verify': (device: { type: 1 | 2; number: string }) => 0 | 1
    'POST /api/settings/dev-ser-num/robot-type': (arm: { number: string }) => string
    /** Whether the control box is built into the arm. */
    'POST /api/settings/dev-ser-num/control-box-integrated': (arm: { number: string }) => boolean
    /** Tells for each number that was given whether it was recorded. */
    'POST /api/settings/dev-ser-num/save': (numbers: {
      robotNumber: string
      controlBoxNumber: string
      techNumber: string
    }) => { robotRes: boolean; controlBoxRes: boolean }
    'POST /api/settings/robot-name/arm': (arm: { origName: string; alias: string }) => void

    /** Seconds that the controller has run in all. */
    'GET /api/system/runtime': () => number
    /** `use_age_limit` in months. */
    'GET /api/robot/oem-infos': () => {
      Teachpendant: { check_use_age: boolean; use_age_limit: number }
    }
    'GET /api/firmware/firmware-version': () => Record<
      'robotVersion' | 'controlVersion',
      { type: number; version: string[]; tagType: number }
    >
    'POST /api/import/mount-disk': (drive: {
      name: string
      path: string
      device: string
      isMount: boolean
    }) => boolean
  }
}

export {}
