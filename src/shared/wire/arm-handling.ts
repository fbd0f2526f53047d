/** Red, green and blue, each from 0 to 255. */
export type Colour = number[]

export type LampEffect =
  'MULTI_BREATHE' | 'MARQUEE' | 'NEON' | 'BREATHE' | 'ONECOLOR' | 'DUAL_BREATHE'

/** The ring of light in the base of the arm. */
export interface PilotLampSetting {
  /** 1: it shows the robot's status, 2: it plays its effect. */
  lightMode: number
  atmosphereMode: LampEffect | ''
  singleColor: Colour
  dualColor1: Colour
  dualColor2: Colour
}

export interface HandleButtonAssignment {
  order: number | string
  name: string
  action: string
}

export interface HandheldControllerSetting {
  mustConnect: 'true' | 'false'
  /** Of a model with one button. */
  customFuc: string
  customFucArr?: HandleButtonAssignment[]
}

export type HandheldState = 'Connected' | 'Disconnected' | 'CommunicationError' | 'Connecting'

declare global {
  interface BoxApi {
    'GET /api/installation/general/indicator-light': () => PilotLampSetting
    'POST /api/installation/general/indicator-light': (lamp: PilotLampSetting) => void

    'GET /api/installation/general/control-handle': () => HandheldControllerSetting
    'POST /api/installation/general/control-handle': (setting: HandheldControllerSetting) => void

    /** How strongly each joint resists a hand, in percent. */
    'GET /api/installation/general/drag-damping/get': () => number[]
    'POST /api/installation/general/drag-damping/set': (all: { dragDamping: number[] }) => void
    /** The controller takes over what is stored. */
    'POST /api/installation/general/drag-damping/apply': (nothing?: object) => void
  }
}
