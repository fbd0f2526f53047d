import { basename, dirname, extname } from 'node:path/posix'
import { crc32 } from 'node:zlib'
import { withViewFields } from '@/program/model/looks'
import {
  newDocument,
  newNodes,
  withLoopPreference,
  type ProgramNode,
  type VuroProgram,
  type VuroProgramDocument,
} from '@/shared/program/vuro-program'
import type { LoadedFile, ProgramBaseInfo, ProgramFileInfo, Waypoint } from '@/shared/wire/programs'
import { isRecord } from '@/shared/wire/shape'
import type { Box } from '../box'
import { hasWholeTokens } from './expressions'
import { damaged } from './files'
import { syncedFiles, withSyncedSubPrograms } from './sub-programs'
import { isSameProgram, withFreshCopies, type Snapshot } from './tree/snapshot'

declare module '../subject' {
  interface Hooks {
    /** A file was loaded, or a new program made. It doesn't follow a save. */
    programOpened(): void
  }
}

/** What a program file holds: the document, and what the box keeps with it. */
export interface ProgramContent extends VuroProgramDocument {
  waypoints: Record<string, Waypoint>
  /** With the timers. An expression may be all that names one. */
  variables: { sort: 'variable' | 'timer'; name: string }[]
}

const EMPTY: ProgramContent = { ...newDocument(), waypoints: {}, variables: [] }

const areNodes = (nodes: unknown): nodes is ProgramNode[] =>
  Array.isArray(nodes) &&
  nodes.every(
    (node) =>
      isRecord(node) &&
      typeof node.labelName === 'string' &&
      hasWholeTokens(node.config) &&
      areNodes(node.children || []),
  )
const isProgram = (saved: unknown) =>
  isRecord(saved) &&
  areNodes(saved.Nodes) &&
  saved.Nodes.some(({ labelName }) => labelName === 'Program')

const VARIABLE_SORTS = ['variable', 'timer'] as const
const areVariables = (saved: unknown) =>
  Array.isArray(saved) &&
  saved.every((one) => VARIABLE_SORTS.includes(one?.sort) && typeof one.name === 'string')

/** The file of the program that is open in the box. Pages see its nodes as a tree, or take its document. */
export class OpenProgram {
  /** As it was last loaded or saved. */
  content = EMPTY
  private saved!: Snapshot
  private isNew = false

  constructor(private box: Box) {}

  get file() {
    return this.box.settings.now.program
  }

  get isSaved() {
    return this.box.files.exists(this.file)
  }

  /** Whether the file holds the program as it is. An unedited new program counts as saved. */
  get isConsistent() {
    return (this.isSaved || this.isNew) && isSameProgram(this.snapshot, this.saved)
  }

  /** With the tree's edits, verdicts and breakpoints. */
  get nodes() {
    return this.box.tree.nodes
  }

  openLast() {
    if (!this.isSaved) return this.create()
    try {
      this.load(this.file)
    } catch (error) {
      this.box.log.noteFailure((error as Error).message)
      this.create()
    }
  }

  /** A sub-program is read, and the open program stays. A program has the name of its file. */
  read(file: string, saved = this.box.files.readRecord(file)): ProgramContent {
    if (!isProgram(saved.VuroProgram) || !isRecord(saved.waypoints ?? {})) throw damaged(file)
    if (!areVariables(saved.variables ?? [])) throw damaged(file)
    const content = { ...EMPTY, ...saved }
    const VuroProgram = {
      ...content.VuroProgram,
      name: basename(file, '.pro'),
      directory: dirname(file),
    }
    return { ...content, VuroProgram }
  }

  load(file: string) {
    this.open(file, withSyncedSubPrograms(this.box, file, this.read(file)))
  }

  create() {
    const file = this.box.files.freeName('Untitled', 'PROGRAM')
    const Nodes = withLoopPreference(newNodes(), this.box.settings.now.loopForever)
    const program = { ...EMPTY.VuroProgram, Nodes }
    this.open(file, { ...EMPTY, ...this.stamp(file, program) })
    this.isNew = true
  }

  /** For a page that has lost its document: what it taught, renamed or deleted since the save is gone with that. */
  handOut() {
    this.takeNamed(this.content)
    return this.content
  }

  /** A page that holds the document sends it along. A tree keeps its version and its history. */
  save(file = this.file, document?: VuroProgramDocument, isOpened = true) {
    const { files, named, tree } = this.box
    const program = document?.VuroProgram ?? {
      ...this.content.VuroProgram,
      Nodes: withViewFields(withFreshCopies(this.snapshot), tree.world, 'tree'),
    }
    if (!isProgram(program)) throw damaged(file)
    const waypoints = Object.fromEntries(named.taught)
    const variables = VARIABLE_SORTS.flatMap((sort) =>
      named.names(sort).map((name) => ({ sort, name })),
    )
    const content = { ...this.content, ...this.stamp(file, program), waypoints, variables }
    // The sub-programs first: the next load takes their files over what is saved here.
    const synced = syncedFiles(this.box, file, content, !!document)
    for (const one of [...synced, { file, content }])
      files.writeWithFolders(one.file, JSON.stringify(one.content, null, 2))
    if (!isOpened) return
    if (document) {
      named.takeFrom(program.Nodes)
      tree.begin(program.Nodes)
    }
    this.note(file, content)
  }

  get baseInfo(): ProgramBaseInfo {
    // A tree belongs to the open installation: pages take this name for it, and save under it.
    const { installation } = this.box.settings.now
    return {
      name: basename(this.file, '.pro'),
      version: this.box.tree.version,
      programFileId: this.file,
      directory: dirname(this.file),
      saveProgramStatus: this.isSaved,
      isConsistent: this.isConsistent,
      installation: basename(installation, '.ins'),
      installationRelativePath: installation.slice(1),
      programRelativePath: this.file.slice(1),
    }
  }

  fileInfo({ VuroProgram }: VuroProgramDocument = this.content): ProgramFileInfo {
    const { installation, installationRelativePath, directory } = VuroProgram
    const { createdIn, lastSaveIn, robotSerialNumber, crcValue } = VuroProgram
    const { robotType } = this.box.options
    return {
      installation,
      installationRelativePath,
      directory,
      createdIn,
      lastSaveIn,
      robotSerialNumber,
      robotType,
      crcValue,
    }
  }

  private get snapshot(): Snapshot {
    return { nodes: this.nodes, taught: this.box.named.taught }
  }

  private open(file: string, content: ProgramContent) {
    this.takeNamed(content)
    this.box.tree.begin(content.VuroProgram.Nodes)
    this.note(file, content)
    this.box.emit('programOpened')
  }

  private takeNamed({ VuroProgram, waypoints, variables }: ProgramContent) {
    const { named } = this.box
    named.clear()
    named.takeFrom(VuroProgram.Nodes, waypoints)
    for (const { sort, name } of variables) named.restore(sort, name)
  }

  private note(file: string, content: ProgramContent) {
    this.isNew = false
    this.content = content
    this.saved = this.snapshot
    this.box.settings.set({ program: file })
  }

  /** The document of a program that is new, or saved under this name. */
  private stamp(file: string, program: VuroProgram): VuroProgramDocument {
    const installationRelativePath = this.box.settings.now.installation.slice(1)
    return {
      VuroProgram: {
        ...program,
        name: basename(file, '.pro'),
        directory: dirname(file),
        installation: basename(installationRelativePath, '.ins'),
        installationRelativePath,
        robotSerialNumber: this.box.settings.now.robotNumber,
        crcValue: crc32(JSON.stringify(program.Nodes)).toString(16),
      },
    }
  }
}

/** What a page is told about a file that it opens. */
export const loadedFile = (file: string): LoadedFile => ({
  fileName: basename(file, extname(file)),
  filePath: file,
  relativePathFileName: file.slice(1),
})
