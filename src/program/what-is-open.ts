import { computed, watch } from 'vue'
import { Unanswered } from '@/link/api/ask-backend'
import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { currentConnection, type BoxTarget } from '@/link/connection/connection'
import { backendSeesController } from '@/link/connection/controller'
import { folderOfFile, programLoadStore, readOpenProgram } from '@/link/connection/document'
import { storeProgramInfo } from '@/link/program/program-info'
import { WAITS } from '@/link/waits'
import { cutEnding, isSamePath } from '@/shared/formats/file-names'
import { fileApi, programTreeApi } from '@/shared/paths'
import { isHandled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { LoadedProgram } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { emit, on } from '@/store/bus'
import {
  armIsReady,
  backendSupportProgramTree,
  isProgramRunning,
  proFileNoSave,
} from '@/store/getters'
import { loadKinds } from './load-kinds'
import { isSame } from './model/fields'
import { currentDocument } from './open-document'
import { dropTree, programNumber, programTree } from './open-tree'
import { noteMissingFile, showInstallation } from './show-installation'
import { isNamedTree, tellOpened, tellOpenedProgram } from './tell-opened'
import { loadTree } from './tree/in-step'
import { awaited, inOrder, inTurn } from './turns'

// The box may open another file while the page can't hear it. Here alone the page asks which is open, and shows that
// one: what is named on the screen, what runs and what is saved must be the same.

declare global {
  interface BusEvents {
    /** The operator may save his document, or drop it, and then sees `data/otherProgram`. */
    otherProgramOpen: undefined
  }
}

/** What becomes of a document with unsaved changes if the box has another one open. */
type Unsaved =
  | 'ask'
  /** The operator was asked before he opened another one. */
  | 'drop'
  /** He has just said so. He is asked only if that other one is under way. */
  | 'keep'

const MOST_REFUSALS = 10 // then the box doesn't tell, and nobody shall wait any longer

const isLinked = computed(() => state.ipConnect.bothWsRes && armIsReady.value)

let asking: Promise<void> | undefined
/** Reasons to ask, so far and when the last answer was asked for. */
const doubts = { all: 0, answered: 0 }
let unsavedThen: Unsaved = 'ask'
let replacements = 0 // under way

/** Resolves when the page shows what the box has open. */
export const openFilesKnown = async () => asking

/** Play and Save wait for the answer. Without a link it is asked when that is back. */
export function askWhatIsOpen(unsaved: Unsaved = 'ask') {
  doubts.all++
  if (unsaved !== 'ask') unsavedThen = unsaved
  if (!replacements) asking ??= awaited(findOut().finally(() => (asking = undefined)))
}

/** For a request after which the box has another file open: without an answer nobody knows whether it has. */
export async function replacing<Result>(request: Promise<Result>, unsaved?: Unsaved) {
  replacements++
  try {
    return await request
  } catch (error) {
    if (error instanceof Unanswered) askWhatIsOpen(unsaved)
    throw error
  } finally {
    replacements--
    if (doubts.all > doubts.answered) askWhatIsOpen()
  }
}

async function findOut() {
  const box = currentConnection()
  try {
    for (let refusals = 0; isLinked.value && refusals < MOST_REFUSALS;) {
      const { all } = doubts
      const outcome = (await backendSeesController(box)) ? await tryToLook(box) : 'refused'
      if (outcome === 'refused') refusals++
      if (outcome !== 'seen') await pause(WAITS.again, box.signal)
      else if (all === doubts.all) return noteAnswered()
    }
    if (!isLinked.value) return
    unsavedThen = 'ask' // by the next answer he may have gone on with his document
    if (!backendSupportProgramTree.value) await inTurn(bringPoses)
  } catch (error) {
    if (!isHandled(error)) throw error // the next connection asks anew
  }
}

function noteAnswered() {
  doubts.answered = doubts.all
  unsavedThen = 'ask'
}

async function tryToLook({ signal }: BoxTarget) {
  try {
    await look({ signal, silent: true })
    return 'seen'
  } catch (error) {
    signal.throwIfAborted()
    if (!isHandled(error)) throw error
    return error instanceof Unanswered ? 'unanswered' : 'refused'
  }
}

async function look(options: AskOptions) {
  const installation = compareInstallation(options)
  const program = backendSupportProgramTree.value
    ? compareTree(options, installation)
    : compareDocument(options)
  await Promise.all([installation, program])
}

async function compareInstallation(options: AskOptions) {
  const shown = state.data.cacheinstallationName
  const file = await $service(fileApi.currentInsFile, 'get', undefined, options)
  const isLate = shown !== state.data.cacheinstallationName // another one was opened or named here
  if (isLate || cutEnding(file, '.ins') === shown) return
  const isOther = showInstallation(file)
  emit('insLimitIsChange')
  void noteMissingFile()
  if (isOther) tellOpened(file)
}

/** Its unsaved changes are in the box. */
const compareTree = (options: AskOptions, installation: Promise<void>) =>
  inOrder(async () => {
    const number = programNumber()
    const answer = $service(programTreeApi.getProgramTreeInfo, 'get', undefined, options)
    const [info] = await Promise.all([answer, installation]) // its name comes with the program's too
    if (number !== programNumber()) return // New or Open has brought another, which the reply doesn't know
    const isShown = isNamedTree(info)
    const { programFileName: before } = state.newProgramTree
    storeProgramInfo(info)
    if (isShown) return emit('listenerGetProgramTree')

    const isHeld = !!programTree.value
    dropTree()
    tellOpenedProgram(info.name, before)
    if (isHeld) loadTree(true).catch(() => {}) // that was shown
  })

/** No edit comes between the question, by which the box forgets what was taught, and the poses that it is given again. */
const compareDocument = (options: AskOptions) =>
  inTurn(async () => {
    const { refreshTree } = state.data
    const found = await inOrder(() => readOpenProgram(options))
    if (refreshTree !== state.data.refreshTree) return
    const isOther =
      !!found && !isSamePath(found.relativePathFileName, state.data.relativePathProgramName)
    if (isOther && (await mayDropFor(found))) {
      const { fileName } = found
      const { cacheprogramName: before } = state.data
      const file = { fileName, fileType: 'PROGRAM', path: folderOfFile(found) }
      const exists = await $service(fileApi.isExistFile, 'post', file, options)
      programLoadStore(found)
      if (exists !== 1) dispatch('data/cacheProgramLinkIns', '') // a new one is still to be named
      return tellOpenedProgram(fileName, before)
    }
    dispatch('data/otherProgram', isOther ? found.fileName : '')
    dispatch('data/isNoneOpen', !found)
    if (isOther && (unsavedThen === 'ask' || isProgramRunning.value)) emit('otherProgramOpen')
    await bringPoses()
  })

async function bringPoses() {
  const { restoreCut, restoreKept } = await import('./document/kept')
  await (proFileNoSave.value ? restoreKept() : restoreCut())
}

/** Nothing of the document gets lost: it is saved, maybe as that one, and only the answer never came. */
async function mayDropFor({ VuroProgram: { Nodes } }: LoadedProgram) {
  if (!proFileNoSave.value || unsavedThen === 'drop') return true
  await loadKinds()
  return isSame(currentDocument().VuroProgram.Nodes, Nodes)
}

/** The first link of a connection finds its program by itself. */
export function serveOpenFiles() {
  let known: AbortSignal | undefined
  watch(
    isLinked,
    (isBack) => {
      if (!isBack) return
      const { signal } = currentConnection()
      if (known === signal) askWhatIsOpen()
      else unsavedThen = 'ask'
      known = signal
    },
    { flush: 'sync' },
  )
  on('documentKept', () => askWhatIsOpen('keep'))
}
