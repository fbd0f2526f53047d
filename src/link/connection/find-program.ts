import { watch } from 'vue'
import { fileApi, installationStartupApi, robotApi } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import { poll } from '@/shared/waiting/pause'
import { ConnectResult } from '@/shared/wire/access'
import { loadsProgram } from '@/shared/wire/startup'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree, isProgramRunning, proFileNoSave } from '@/store/getters'
import { has } from '@/store/has'
import type { Connection } from './connection'
import type { AskOptions } from '../api/options'
import { $service } from '../api/service'
import { mayReplaceInstallation } from '../installation/current'
import { WAITS } from '../waits'
import { makeProgram, programLoadStore, showWithoutFile } from './document'
import { isDocumentGivenUp } from './unsaved'
import { renewVariables } from './variables'
import { isSameBox } from './visits'

declare global {
  interface BusEvents {
    /** The operator goes on with his unsaved document, on a box that may know nothing of it. */
    documentKept: undefined
  }
}

interface ProgramFile {
  name: string
  path?: string
}

/** Nothing for a new one. */
function fileOfDocument(): ProgramFile | undefined {
  const { cacheProgramLinkIns, cacheprogramName: name, programFolder: path } = state.data
  return cacheProgramLinkIns ? { name: `${name}.pro`, path } : undefined
}

/** Where the page holds the program: opens the one that the control box means after an arm was chosen. */
export async function openDocument(connection: Connection) {
  if (backendSupportProgramTree.value) return
  const wasUnsaved = proFileNoSave.value
  const isKept = wasUnsaved && !(await isDocumentGivenUp())
  connection.signal.throwIfAborted()
  if (isKept) return emit('documentKept')
  const saved = wasUnsaved && isSameBox() ? fileOfDocument() : undefined
  showWithoutFile('', []) // what another box or arm had open must neither run nor be saved here
  const show = await findUnlessOpened(connection, saved)
  show()
  renewVariables() // until then the box may have had another program open
}

/** The search ends when the operator, or an input, opens a program meanwhile. */
async function findUnlessOpened(connection: Connection, saved?: ProgramFile) {
  const life = new AbortController()
  const stopWatching = watch(
    () => state.data.cacheMain,
    () => life.abort(new Handled('Another program is open')),
    { flush: 'sync' },
  )
  const signal = AbortSignal.any([connection.signal, life.signal])
  const search = findProgram({ ...connection, signal }, saved)
  const show = await search.finally(stopWatching)
  signal.throwIfAborted()
  return show
}

/** Gives what shows it. `saved`: the file of the document of which the operator has just dropped the changes. */
async function findProgram(connection: Connection, saved?: ProgramFile) {
  if (has.programSwitchByIo) {
    const chosen = await mayReplaceInstallation(chosenByInput(connection))
    if (chosen) return () => programLoadStore(chosen)
  }
  const isHeld = connection.backendLink === ConnectResult.HELD
  if (!isHeld) await $service(robotApi.refresh, 'get', undefined, connection)
  const isRunning = isHeld && isProgramRunning.value
  const isInUse = isRunning || (await isLinked(connection))
  const isOfArm = isRunning || (isHeld && connection.isSwitch && !has.programSwitchByIo)
  if (!isInUse && !isOfArm) return findUnused(connection, saved)

  const program = await (isInUse
    ? untilTold(connection, (options) => $service(fileApi.resumeProgram, 'get', undefined, options))
    : $service(fileApi.resumeProgram, 'get', undefined, connection).catch(() => null))
  if (program) return () => programLoadStore(program)
  if (!isOfArm) return findUnused(connection, saved)
  return makeProgram(connection, () =>
    untilTold(connection, (options) => $service(fileApi.newProgramFile, 'get', undefined, options)),
  )
}

async function chosenByInput(options: AskOptions, chosen?: { fileRelativePath: string }) {
  const { status, data } = await $service(fileApi.ioSwitchProgram, 'post', chosen, options)
  return status === 1 ? data : undefined
}

/**
 * The program that the box has open, or opens now because an input has chosen it. By this question it forgets what was
 * made and taught since the last save.
 */
export const readOpenProgram = async (options: AskOptions, chosen?: { fileRelativePath: string }) =>
  (has.programSwitchByIo && (await chosenByInput(options, chosen))) ||
  $service(fileApi.resumeProgram, 'get', undefined, options)

/** Another machine commands the arm, and may start what the box has open. The page is locked until that is known. */
async function isLinked({ signal }: Connection) {
  await poll(async () => state.data.finishOperaMode, 100, Boolean, signal)
  return state.data.isLinkMode
}

/** Without the answer the page has no program, so the box is asked again. Only the first failure is shown. */
function untilTold<Answer>(
  connection: Connection,
  ask: (options: Connection & { silent: boolean }) => Promise<Answer>,
) {
  return ask({ ...connection, silent: false }).catch(() =>
    poll(
      () => ask({ ...connection, silent: true }),
      WAITS.resendWork,
      () => true,
      connection.signal,
    ),
  )
}

async function findUnused(connection: Connection, saved?: ProgramFile) {
  const program =
    (saved && (await load(connection, saved))) ||
    (await load(connection, await startupProgram(connection)))
  if (program) return () => programLoadStore(program)
  return makeProgram(connection, () =>
    untilTold(connection, (options) =>
      $service(fileApi.newFile, 'post', { type: 'PROGRAM' }, options),
    ),
  )
}

async function startupProgram(connection: Connection): Promise<ProgramFile | undefined> {
  const startup = await $service(
    installationStartupApi.getStartup,
    'get',
    undefined,
    connection,
  ).catch(() => undefined)
  const { defaultProgram, defaultProgramName: name } = startup ?? {}
  return startup && loadsProgram(startup) && defaultProgram && name ? { name } : undefined
}

/** Nothing if it is gone. */
async function load(connection: Connection, file?: ProgramFile) {
  if (!file) return
  const program = await mayReplaceInstallation(
    $service(fileApi.loadFile, 'post', { ...file, type: 'PROGRAM' }, connection),
  ).catch(() => undefined)
  const { VuroProgram } = program ?? {}
  return program && VuroProgram && { ...program, VuroProgram }
}
