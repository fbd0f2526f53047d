import { watch } from 'vue'
import { endOwner } from '@/kit/owner'
import { folderOf } from '@/shared/formats/file-names'
import {
  fileApi,
  installationStartupApi,
  pluginTestApi,
  preferencesApi,
  robotApi,
} from '@/shared/paths'
import {
  newId,
  newInitVariables,
  newNodes,
  withLoopPreference,
  type ProgramNode,
} from '@/shared/program/vuro-program'
import { Handled } from '@/shared/waiting/handled'
import { poll } from '@/shared/waiting/pause'
import { ConnectResult } from '@/shared/wire/access'
import type { LoadedFile, LoadedProgram } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree, isProgramRunning, proFileNoSave } from '@/store/getters'
import { has } from '@/store/has'
import { nameText } from '@/texts'
import type { Connection, BoxTarget } from './connection'
import type { AskOptions } from '../api/options'
import { $service } from '../api/service'
import { mayReplaceInstallation } from '../installation/current'
import { WAITS } from '../waits'
import { isDocumentGivenUp } from './unsaved'
import { renewVariables } from './variables'

declare global {
  interface BusEvents {
    /** The operator goes on with his unsaved document, on a box that may know nothing of it. */
    documentKept: undefined
  }
}

/** Where the page holds the program: opens the one that the control box means after an arm was chosen. */
export async function openDocument(connection: Connection) {
  if (backendSupportProgramTree.value) return
  const isKept = proFileNoSave.value && !(await isDocumentGivenUp())
  connection.signal.throwIfAborted()
  if (isKept) return emit('documentKept')
  showWithoutFile('', []) // what another box or arm had open must neither run nor be saved here
  const show = await findUnlessOpened(connection)
  show()
  renewVariables() // until then the box may have had another program open
}

/** The search ends when the operator, or an input, opens a program meanwhile. */
async function findUnlessOpened(connection: Connection) {
  const life = new AbortController()
  const stopWatching = watch(
    () => state.data.cacheMain,
    () => life.abort(new Handled('Another program is open')),
    { flush: 'sync' },
  )
  const signal = AbortSignal.any([connection.signal, life.signal])
  const search = findProgram({ ...connection, signal })
  const show = await search.finally(stopWatching)
  signal.throwIfAborted()
  return show
}

/** Gives what shows it. */
async function findProgram(connection: Connection) {
  if (has.programSwitchByIo) {
    const chosen = await mayReplaceInstallation(chosenByInput(connection))
    if (chosen) return () => programLoadStore(chosen)
  }
  const isHeld = connection.backendLink === ConnectResult.HELD
  if (!isHeld) await $service(robotApi.refresh, 'get', undefined, connection)
  const isRunning = isHeld && isProgramRunning.value
  const isInUse = isRunning || (await isLinked(connection))
  const isOfArm = isRunning || (isHeld && connection.isSwitch && !has.programSwitchByIo)
  if (!isInUse && !isOfArm) return findStartupProgram(connection)

  const program = await (isInUse
    ? untilTold(connection, (options) => $service(fileApi.resumeProgram, 'get', undefined, options))
    : $service(fileApi.resumeProgram, 'get', undefined, connection).catch(() => null))
  if (program) return () => programLoadStore(program)
  if (!isOfArm) return findStartupProgram(connection)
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

async function findStartupProgram(connection: Connection) {
  const startup = await $service(
    installationStartupApi.getStartup,
    'get',
    undefined,
    connection,
  ).catch(() => undefined)
  const { autoLoad, defaultProgram, defaultProgramName: name } = startup ?? {}
  const isWanted = autoLoad && autoLoad !== 'false' && defaultProgram && name
  const program = isWanted
    ? await mayReplaceInstallation(
        $service(fileApi.loadFile, 'post', { name, type: 'PROGRAM' }, connection),
      ).catch(() => undefined)
    : undefined
  const { VuroProgram } = program ?? {}
  if (program && VuroProgram) return () => programLoadStore({ ...program, VuroProgram })
  return makeProgram(connection, () =>
    untilTold(connection, (options) =>
      $service(fileApi.newFile, 'post', { type: 'PROGRAM' }, options),
    ),
  )
}

/** Not every reply carries the full path. */
export const folderOfFile = ({ filePath, relativePathFileName }: LoadedFile) =>
  folderOf(filePath || `/${relativePathFileName}`)

/** Makes a program of the backend the one that the page edits. */
export function programLoadStore(loaded: LoadedProgram) {
  const { VuroProgram, fileName, relativePathFileName } = loaded
  const isSkill = state.data.customizationSystemMode === 'skill'
  const isComplete = isSkill || VuroProgram.Nodes[0]?.labelName === 'InitVariables'
  const Nodes = isComplete ? VuroProgram.Nodes : [newInitVariables(), ...VuroProgram.Nodes]
  dispatch('data/cacheMain', { VuroProgram: { ...VuroProgram, Nodes } })
  dispatch('data/cacheprogramName', fileName)
  dispatch('data/cacheProgramLinkIns', VuroProgram.installation)
  dispatch('data/programFolder', folderOfFile(loaded))
  dispatch('data/relativePathProgramName', relativePathFileName)
  showNodes(Nodes)
}

export async function openNewProgram(connection: BoxTarget, nameIt: () => Promise<string>) {
  const show = await makeProgram(connection, nameIt)
  show()
}

async function makeProgram(connection: BoxTarget, nameIt: () => Promise<string>) {
  const Nodes = await initialNodes(connection)
  const name = await nameIt()
  return () => showNewProgram(name, Nodes)
}

function showNewProgram(name: string, Nodes: ProgramNode[]) {
  const installation = state.data.cacheinstallationName
  const installationRelativePath = `${installation}.ins`
  const { VuroProgram } = state.data.cacheMain
  dispatch('data/cacheMain', {
    VuroProgram: { ...VuroProgram, name, installation, installationRelativePath, Nodes },
  })
  showWithoutFile(name, Nodes)
}

function showWithoutFile(name: string, nodes: ProgramNode[]) {
  dispatch('data/cacheprogramName', name)
  dispatch('data/cacheProgramLinkIns', '')
  dispatch('data/programFolder', '')
  dispatch('data/relativePathProgramName', `${name}.pro`)
  showNodes(nodes)
}

function showNodes(nodes: ProgramNode[]) {
  endOwner('program')
  dispatch('data/cacheCurrentNode', {})
  dispatch('data/documentThings', null)
  dispatch('data/alsoSaved', [])
  dispatch('data/unconfirmedWork', null)
  dispatch('data/cacheNodes', nodes)
  dispatch('data/isTempProgram', false)
  dispatch('data/otherProgram', '')
  dispatch('data/refreshTree', !state.data.refreshTree)
}

async function initialNodes(connection: BoxTarget) {
  const { customizationSystemMode, customizationData } = state.data
  const isSkill = customizationSystemMode === 'skill'
  const nodes = isSkill ? await skillNodes(connection) : newNodes()
  if (!has.loopPreference || (isSkill && customizationData.enableWelding)) return nodes

  const loops = await $service(preferencesApi.getProgramLoop, 'get', undefined, connection).catch(
    () => undefined,
  )
  return loops === undefined ? nodes : withLoopPreference(nodes, loops)
}

/** The machine does one job, that of its plug-in. */
async function skillNodes(connection: BoxTarget): Promise<ProgramNode[]> {
  const [name = ''] = await $service(pluginTestApi.enablePluginTest, 'get', undefined, connection)
  const program = newNodes().find(({ labelName }) => labelName === 'Program')!
  const plugin: ProgramNode = {
    title: nameText(name),
    labelName: name.charAt(0).toUpperCase() + name.slice(1),
    iconSkin: 'iconPlugin',
    disabled: false,
    hasDefined: true,
    config: '',
    id: newId(),
  }
  return [{ ...program, children: [plugin] }]
}
