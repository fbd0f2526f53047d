/*
 * Describes the records of the app store, the refusals that its routes and its bookkeeping share,
 * and the state that a new box begins with. A blank record is the base of every plug-in, be it
 * listed here or added by a later installation. The factory list is built once, when the module
 * loads, and draws its version ids from a counter that FACTORY_STORE then hands on, so that later
 * ids go on from there.
 */
import { AppLogLevel } from '@/shared/wire/app-store'
import { Refusal } from '../../doors/refusal'
import { offerOf } from './catalogue'

/** What the box keeps of a plug-in. One without versions is known for its log alone. */
export interface PlugIn {
  id: number
  name: string
  versions: { id: number; version: string }[]
  /**
   * Holds the version's text, not its id. A record without it doesn't count as installed when a
   * feature is asked for.
   */
  inUse?: string
  /** In use after the next restart. */
  waiting?: string
  isEnabled: boolean
  isStarted: boolean
  /** The last installation of the plug-in has failed. */
  hasFailed: boolean
  installLog: string[]
  runtimeLog: { level: number; line: string }[]
}

export interface StoreData {
  version: string
  updateTime: number
  /** Of versions, and of plug-ins that the catalogue lacks. None is given twice. */
  lastId: number
  plugIns: PlugIn[]
}

export const Code = {
  ALREADY_INSTALLED: 10001,
  UNKNOWN_VERSION: 10004,
  VERSION_IN_USE: 10007,
  NO_SUCH_FEATURE: 10009,
  BAD_ADDRESS: 10010,
  STILL_ENABLED: 10013,
  TOO_LARGE: 10016,
  BAD_PACKAGE: 10018,
  NO_SUCH_FILE: 10019,
  BAD_PARAMETER: 400,
} as const

/**
 * The key gives both parts of the refusal: UNKNOWN_VERSION becomes code 10004 with the text
 * "unknown version".
 */
export const refusal = (reason: keyof typeof Code) =>
  new Refusal(Code[reason], reason.toLowerCase().replaceAll('_', ' '))

export const blankPlugIn = (id: number, name: string): PlugIn => ({
  id,
  name,
  versions: [],
  isEnabled: false,
  isStarted: false,
  hasFailed: false,
  installLog: [],
  runtimeLog: [],
})

export const hasVersion = (plugIn: PlugIn | undefined, version: string) =>
  !!plugIn?.versions.some((one) => one.version === version)

/**
 * Must be read only after the list below is built: its six plug-ins have one version each and take
 * the ids 1001 to 1006, so FACTORY_STORE starts with 1006.
 */
let lastId = 1000

/**
 * The name must be in the catalogue, or the module fails to load. The first version is the one in
 * use, and `more` is spread last so that it can override any of these fields.
 */
function installed(name: string, versions: string[], more: Partial<PlugIn> = {}): PlugIn {
  return {
    ...blankPlugIn(offerOf(name)!.id, name),
    versions: versions.map((version) => ({ id: ++lastId, version })),
    inUse: versions[0],
    isEnabled: true,
    installLog: versions.map((version) => `Installed ${name} ${version}`),
    ...more,
  }
}

const plugIns = [
  installed('cycle-counter', ['1.2.0']),
  installed('data-bridge', ['3.0.1'], {
    isStarted: true,
    runtimeLog: [
      { level: AppLogLevel.info, line: '2025-06-02 06:00:04 INFO Started' },
      {
        level: AppLogLevel.warning,
        line: '2025-06-02 09:41:17 WARNING The database answers slowly',
      },
      { level: AppLogLevel.error, line: '2025-06-02 09:42:50 ERROR Two records were not taken' },
    ],
  }),
  installed('wear-monitor', ['0.9.0']),
  installed('glue-dispenser', ['2.4.0'], { isEnabled: false }),
  installed('unit-converter', ['1.0.2']),
  installed('markup-sample', ['0.1.0'], { installLog: ['<script>alert(1)</script>'] }),
]

/**
 * The time names no zone, so it is read as local time of the machine.
 */
export const FACTORY_STORE: StoreData = {
  version: '2.0.0',
  updateTime: Date.parse('2025-06-01T08:00'),
  lastId,
  plugIns,
}
