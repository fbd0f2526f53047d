import { cutEnding } from '@/shared/formats/file-names'
import { actionTable, builtInActions } from '@/shared/robot/io-actions'
import {
  fileApi,
  installationIoSetupApi,
  keyboardPositionApi,
  preferencesApi,
  robotApi,
  safetyIoApi,
  serialNumberApi,
} from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import type { PathOf, ReplyOf } from '@/shared/wire/api'
import type { SafetyIoSetting } from '@/shared/wire/installation'
import type { EditPolicy } from '@/shared/wire/preferences'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { has } from '@/store/has'
import { setLanguage } from '@/texts'
import { storeCapabilities } from './capabilities'
import { inBackground, type Connection, type BoxTarget } from './connection'
import { $service } from '../api/service'
import { learnInstallation } from '../installation/current'
import { WAITS } from '../waits'

/** What a connection reads once: where from, what becomes of it, and which backends offer it. */
interface Load {
  read(connection: Connection): Promise<unknown>
  isOffered(): boolean
}

const load = <Path extends PathOf<'get'>>(
  path: Path,
  store: (reply: ReplyOf<'get', Path>, connection: Connection) => unknown,
  isOffered = () => true,
): Load => ({
  isOffered,
  async read(connection) {
    const reply = await $service(path as typeof robotApi.refresh, 'get', undefined, connection) // none takes a query
    return store(reply as ReplyOf<'get', Path>, connection)
  },
})

/** How people want to read the page. */
export const displayPreferences = [
  load(
    preferencesApi.getLanguage,
    ({ lang }) => setLanguage(lang),
    () => state.data.projectEnv === 'prodBrowser', // elsewhere the host tells
  ),
  load(preferencesApi.getUnit, (unit) =>
    dispatch('data/cacheUnitData', (unit || 'Metric') as 'METRIC'),
  ),
  load(preferencesApi.getAngleUnit, (unit) => dispatch('data/rotateUnit', unit)),
  load(
    keyboardPositionApi.getKeyboardPosition,
    (position) => dispatch('data/keyboardPosition', position),
    () => has.keyboardPosition,
  ),
  load(
    robotApi.getErrorInfo,
    (texts) => dispatch('data/ErrorInfo', texts),
    () => has.errorTexts,
  ),
]

/** Older backends only tell whether a running program may be edited. */
export function storeEditPolicy(policy: EditPolicy | boolean) {
  dispatch('data/runProgramEditType', typeof policy === 'boolean' ? '' : policy)
  dispatch('data/runProgramEditState', policy !== 'disable' && policy !== false)
}

export const installationName = load(fileApi.currentInsFile, (file) => {
  learnInstallation(cutEnding(file, '.ins'))
  emit('insLimitIsChange')
})

/** What the screens need of the chosen arm and its installation. */
export const armData = [
  load(serialNumberApi.getAllNumber, (numbers) => dispatch('data/serialNumberData', numbers)),
  load(robotApi.getRobotFunc, storeCapabilities),
  load(preferencesApi.getProgramStatusV2, storeEditPolicy, () => has.editProgramPolicy),
  load(preferencesApi.getProgramStatus, storeEditPolicy, () => !has.editProgramPolicy),
]

/** All at once; one that fails keeps nothing from the others. */
export function readAll(connection: Connection, loads: Load[]) {
  for (const { read, isOffered } of loads) if (isOffered()) inBackground(read(connection))
}

/** What inputs and outputs can do. Without an answer it is what they always could. */
export async function loadActions(connection: Connection) {
  const told = has.ioActionList
    ? await $service(installationIoSetupApi.actionList, 'get', undefined, connection).catch(
        () => undefined,
      )
    : undefined
  connection.signal.throwIfAborted()
  const actions = (kind: keyof typeof builtInActions) =>
    told?.[kind]?.length ? actionTable(told[kind]) : builtInActions[kind]
  dispatch('data/StandardInputAction', actions('inputActions'))
  dispatch('data/StandardOutputAction', actions('outputActions'))
  dispatch('data/SafetyInputAction', actions('safetyInputActions'))
  dispatch('data/SafetyOutputAction', actions('safetyOutputActions'))
}

/** Asks which input holds the operating mode, until it is answered. `actions`: of inputs, if they are just being read. */
export async function loadOperational({ signal }: BoxTarget, actions?: Promise<void>) {
  const read = () => $service(safetyIoApi.getIOList, 'get', undefined, { signal, silent: true })
  const [{ inputIoSetting }] = await Promise.all([
    poll(read, WAITS.resend, Boolean, signal),
    actions,
  ])
  dispatch('data/ioOperationalMode', inputFor('OperationalMode', inputIoSetting))
}

function inputFor(action: string, inputs: SafetyIoSetting[]) {
  const number = state.data.SafetyInputAction[action]
  const input = inputs.find(({ actionEnum }) => actionEnum === number)
  return { value: !!input, ioNum: input?.ioNum ?? 0 }
}
