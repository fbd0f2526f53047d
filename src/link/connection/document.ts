import { endOwner } from '@/kit/owner'
import { RuntimeSleepState } from '@/shared/robot/constants'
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
import { ConnectResult } from '@/shared/wire/access'
import type { LoadedFile, LoadedProgram } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree, proFileNoSave } from '@/store/getters'
import { has } from '@/store/has'
import { nameText } from '@/texts'
import type { Connection, BoxTarget } from './connection'
import { $service } from '../api/service'
import { mayReplaceInstallation } from '../installation/current'
import { mayDropUnsaved } from './unsaved'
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
  const isKept = proFileNoSave.value && !(await mayDropUnsaved())
  connection.signal.throwIfAborted()
  if (isKept) return emit('documentKept')
  await openMeantProgram(connection)
  renewVariables() // until then the box may have had another program open
}

async function openMeantProgram(connection: Connection) {
  if (has.programSwitchByIo) {
    const { status, data } = await mayReplaceInstallation(
      $service(fileApi.ioSwitchProgram, 'post', undefined, connection),
    )
    if (status === 1 && data) return programLoadStore(data)
  }
  if (connection.backendLink !== ConnectResult.HELD)
    await $service(robotApi.refresh, 'get', undefined, connection)
  else if (!has.programSwitchByIo && isProgramOfArm(connection)) return resumeProgram(connection)
  await openStartupProgram(connection)
}

/** The controller works on a program, or had one for this arm before. */
const isProgramOfArm = ({ isSwitch }: Connection) =>
  isSwitch || !RuntimeSleepState.includes(state.data.runStatusNow)

async function resumeProgram(connection: Connection) {
  const program = await $service(fileApi.resumeProgram, 'get', undefined, connection).catch(
    () => null,
  )
  if (!program)
    return openNewProgram(connection, () =>
      $service(fileApi.newProgramFile, 'get', undefined, connection),
    )
  programLoadStore(program)
}

async function openStartupProgram(connection: Connection) {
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
  if (program && VuroProgram) return programLoadStore({ ...program, VuroProgram })
  await openNewProgram(connection, () =>
    $service(fileApi.newFile, 'post', { type: 'PROGRAM' }, connection),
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
  const Nodes = await initialNodes(connection)
  const name = await nameIt()
  const installation = state.data.cacheinstallationName
  const installationRelativePath = `${installation}.ins`
  const { VuroProgram } = state.data.cacheMain
  dispatch('data/cacheMain', {
    VuroProgram: { ...VuroProgram, name, installation, installationRelativePath, Nodes },
  })
  dispatch('data/cacheprogramName', name)
  dispatch('data/cacheProgramLinkIns', '')
  dispatch('data/programFolder', '')
  dispatch('data/relativePathProgramName', `${name}.pro`)
  showNodes(Nodes)
}

function showNodes(nodes: ProgramNode[]) {
  endOwner('program')
  dispatch('data/cacheCurrentNode', {})
  dispatch('data/cacheNodes', nodes)
  dispatch('data/isTempProgram', false)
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
