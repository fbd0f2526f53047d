/*
 * Replaces the program that the page edits, either with one loaded from the backend or with a
 * newly made one. Both ways write the document, its name, folder and relative path to the store
 * and end in showNodes, which resets what belonged to the program before. Making a new one has two
 * halves: the requests come first, and the function that makeProgram returns writes to the store
 * only when called, so a caller can still drop the result.
 */
import { endOwner } from '@/kit/owner'
import { folderOf } from '@/shared/formats/file-names'
import { pluginTestApi, preferencesApi } from '@/shared/paths'
import {
  newId,
  newInitVariables,
  newNodes,
  withLoopPreference,
  type ProgramNode,
} from '@/shared/program/vuro-program'
import type { LoadedFile, LoadedProgram } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { nameText } from '@/texts'
import { $service } from '../api/service'
import type { BoxTarget } from './connection'

/** Not every reply carries the full path. */
export const folderOfFile = ({ filePath, relativePathFileName }: LoadedFile) =>
  folderOf(filePath || `/${relativePathFileName}`)

/** Makes a program of the backend the one that the page edits. */
export function programLoadStore(loaded: LoadedProgram) {
  const { VuroProgram, fileName, relativePathFileName } = loaded
  const isSkill = state.data.customizationSystemMode === 'skill'
  // Outside skill mode the first node must be InitVariables. A list that starts with Program gets
  // a new one in front; an empty list ends up with just that node.
  const isComplete = isSkill || VuroProgram.Nodes[0]?.labelName === 'InitVariables'
  const Nodes = isComplete ? VuroProgram.Nodes : [newInitVariables(), ...VuroProgram.Nodes]
  dispatch('data/cacheMain', { VuroProgram: { ...VuroProgram, Nodes } })
  dispatch('data/cacheprogramName', fileName)
  dispatch('data/cacheProgramLinkIns', VuroProgram.installation)
  dispatch('data/programFolder', folderOfFile(loaded))
  dispatch('data/relativePathProgramName', relativePathFileName)
  // The same array goes into cacheMain and cacheNodes, so document and tree share their nodes.
  showNodes(Nodes)
}

export async function openNewProgram(connection: BoxTarget, nameIt: () => Promise<string>) {
  const show = await makeProgram(connection, nameIt)
  show()
}

/** Gives what shows it. */
export async function makeProgram(connection: BoxTarget, nameIt: () => Promise<string>) {
  const Nodes = await initialNodes(connection)
  // The name is asked for after the nodes are there. If either step fails, the store is still
  // untouched.
  const name = await nameIt()
  return () => showNewProgram(name, Nodes)
}

function showNewProgram(name: string, Nodes: ProgramNode[]) {
  const installation = state.data.cacheinstallationName
  const installationRelativePath = `${installation}.ins`
  // Read when the program is shown, not when it is made: fields that are not replaced below stay
  // as the current document has them.
  const { VuroProgram } = state.data.cacheMain
  dispatch('data/cacheMain', {
    VuroProgram: { ...VuroProgram, name, installation, installationRelativePath, Nodes },
  })
  showWithoutFile(name, Nodes)
}

export function showWithoutFile(name: string, nodes: ProgramNode[]) {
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
  // Flipped rather than set, so that each call is a change for whoever watches it.
  dispatch('data/refreshTree', !state.data.refreshTree)
}

async function initialNodes(connection: BoxTarget) {
  const { customizationSystemMode, customizationData } = state.data
  const isSkill = customizationSystemMode === 'skill'
  const nodes = isSkill ? await skillNodes(connection) : newNodes()
  // A skill with welding keeps its nodes as they are, whatever the loop preference says.
  if (!has.loopPreference || (isSkill && customizationData.enableWelding)) return nodes

  // A failed request must not prevent a new program: it becomes undefined, and the nodes stay as
  // made. An answer of 0 is still applied.
  const loops = await $service(preferencesApi.getProgramLoop, 'get', undefined, connection).catch(
    () => undefined,
  )
  return loops === undefined ? nodes : withLoopPreference(nodes, loops)
}

/** The machine does one job, that of its plug-in. */
async function skillNodes(connection: BoxTarget): Promise<ProgramNode[]> {
  const [name = ''] = await $service(pluginTestApi.enablePluginTest, 'get', undefined, connection)
  // Only the Program node is used, with the plug-in as its single child. InitVariables is left
  // out, which programLoadStore also accepts in skill mode.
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
