export type Level = 'High' | 'Low'

/** What the box does when it starts. An input's name is empty for none. */
export interface StartupSetting {
  /** A boolean that is sent as text: see `loadsProgram`. */
  autoLoad: boolean | string
  defaultProgram: string
  defaultProgramName?: string
  /** The input that powers on and releases the brakes, and at which level. */
  initializeIo: string
  toInitialize: Level
  /** The input that runs the program. */
  programIo: string
  toStartProgram: Level
}

export const loadsProgram = ({ autoLoad }: StartupSetting) =>
  ['true', '1'].includes(String(autoLoad))

/** A program that an input or a fieldbus can switch to by its ID. */
export interface SwitchProgramEntry {
  id: number
  /** The program's path. */
  program: string
  name: string
  /** True: it is shown marked. */
  isExist: boolean
}

declare global {
  interface BoxApi {
    'GET /api/installation/general/startup': () => StartupSetting
    'PUT /api/installation/general/startup': (setting: StartupSetting) => void
    'GET /api/installation/general/startup/inputIos': () => { name: string }[]
    'POST /api/installation/general/startup/get-program-list': (
      nothing: object,
    ) => SwitchProgramEntry[]
    /** False: the program can't be used. */
    'POST /api/installation/general/startup/add-program': (entry: SwitchProgramEntry) => boolean
    'POST /api/installation/general/startup/update-program': (change: {
      oldId: number
      newId: number
      program: string
    }) => boolean
    'POST /api/installation/general/startup/delete-program': (entry: { id: number }) => boolean
  }
}
