import { computed, watch } from 'vue'
import type { AskOptions } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { currentArm, type BoxTarget } from '@/link/connection/connection'
import { backendSeesController } from '@/link/connection/controller'
import { folderOfFile, programLoadStore } from '@/link/connection/document'
import { readOpenProgram } from '@/link/connection/find-program'
import { WAITS } from '@/link/waits'
import { cutEnding, isSamePath, pathOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import { isHandled, Unanswered } from '@/shared/waiting/handled'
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
import { isOwn, isShown } from './own-file'
import { noteMissingFile, showInstallation } from './show-installation'
import { tellOpened, tellOpenedProgram } from './tell-opened'
import { compareTree, loadTree } from './tree/in-step'
import { awaited, editInTurn, sendInTurn } from './turns'

// The box may open another file by itself, or while the page can't hear it. Whenever that may have happened, the page
// asks here which is open, and shows that one: what is named on the screen, what runs and what is saved must be the same.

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
/** An input has chosen a program, and the page compares it with what is shown. */
let comparing: Promise<void> | undefined

/** Resolves when the page shows what the box has open. */
export async function openFilesKnown() {
  await comparing
  await asking
}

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
  const box = currentArm()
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
    if (!backendSupportProgramTree.value) await editInTurn(() => bringPoses(!proFileNoSave.value))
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

async function look(options: AskOptions, chosen?: string) {
  const installation = compareInstallation(options)
  const program = backendSupportProgramTree.value
    ? followTree(options, installation)
    : compareDocument(options, chosen)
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
async function followTree(options: AskOptions, installation: Promise<void>) {
  if (await editInTurn(() => compareTree(options, installation))) loadTree().catch(() => {})
}

const isNamed = (file: string) => isSamePath(file, state.data.relativePathProgramName)

/** No edit comes between the question, by which the box forgets what was taught, and the poses that it is given again. */
const compareDocument = (options: AskOptions, chosen = '') =>
  editInTurn(async () => {
    const { refreshTree, cacheprogramName: before, otherProgram } = state.data
    const isNew = !!chosen && !isNamed(`${chosen}.pro`)
    const request = isNew ? { fileRelativePath: chosen } : undefined
    const found = await sendInTurn(() => readOpenProgram(options, request))
    const other = found && (await otherThanShown(found, options))
    if (refreshTree !== state.data.refreshTree) return
    if (other && mayDropFor(found)) {
      programLoadStore(found)
      if (!other.hasFile) dispatch('data/cacheProgramLinkIns', '') // a new one is still to be named
      return tellOpenedProgram(found.fileName, chosen ? '' : before) // inputs do that all day
    }
    const now = found ? (other?.name ?? '') : null
    dispatch('data/otherProgram', now)
    const isNews = unsavedThen === 'ask' && now !== otherProgram
    if (other && !other.isNamesake && (isNews || isProgramRunning.value)) emit('otherProgramOpen')
    await bringPoses(!!found && !proFileNoSave.value && isShown(found.VuroProgram.Nodes))
  })

/** Also one of the same name, once somebody else has saved it. */
async function otherThanShown(found: LoadedProgram, options: AskOptions) {
  const { fileName: name, filePath, relativePathFileName, VuroProgram } = found
  const { programFolder, cacheprogramName } = state.data
  const shown = pathOf(programFolder, `${cacheprogramName}.pro`)
  const isNamesake = isNamed(relativePathFileName) || isSamePath(filePath, shown)
  if (isNamesake && isOwn(VuroProgram.Nodes)) return
  const file = { fileName: name, fileType: 'PROGRAM', path: folderOfFile(found) }
  const hasFile = (await $service(fileApi.isExistFile, 'post', file, options)) === 1
  if (hasFile || !isNamesake) return { name, hasFile, isNamesake } // of a new one page and box each have their own
}

/** `isHeld`: the box has just what is shown, but for what was cut. */
async function bringPoses(isHeld: boolean) {
  const { restoreCut, restoreKept, standAside } = await import('./document/kept')
  if (state.data.otherProgram) await standAside()
  else await (isHeld ? restoreCut() : restoreKept())
}

/** Nothing of the document gets lost: it is saved, maybe as that one, and only the answer never came. */
const mayDropFor = ({ VuroProgram }: LoadedProgram) =>
  !proFileNoSave.value || unsavedThen === 'drop' || isShown(VuroProgram.Nodes)

/** An input has chosen this program, and the box has opened it. It may be the one that is shown, as before each cycle. */
export function showChosen(fileRelativePath: string) {
  const shown = look({ signal: currentArm().signal }, fileRelativePath).catch((error: unknown) => {
    if (!isHandled(error)) throw error
    askWhatIsOpen() // the box may have it open, without the poses of the document
  })
  return (comparing = shown)
}

/** The first link of a connection finds its program by itself. */
export function serveOpenFiles() {
  let known: AbortSignal | undefined
  watch(
    isLinked,
    (isBack) => {
      if (!isBack) return
      const { signal } = currentArm()
      if (known === signal) askWhatIsOpen()
      else unsavedThen = 'ask'
      known = signal
    },
    { flush: 'sync' },
  )
  on('documentKept', () => askWhatIsOpen('keep'))
}
