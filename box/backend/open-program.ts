import { basename, dirname, extname } from 'node:path/posix'
import { crc32 } from 'node:zlib'
import {
  newDocument,
  newNodes,
  type ProgramNode,
  type VuroProgram,
  type VuroProgramDocument,
} from '@/shared/program/vuro-program'
import type { LoadedFile, ProgramBaseInfo, ProgramTreeData, Waypoint } from '@/shared/wire/programs'
import { isRecord } from '@/shared/wire/shape'
import { damaged, type Files } from './files'
import type { RecordFile } from './folder'
import type { Settings } from '../subject'
import { nodesByLine, treeNode } from './tree'

/** What a program file holds: the document, and what the box keeps with it. */
export interface ProgramContent extends VuroProgramDocument {
  waypoints: Record<string, Waypoint>
  script: string
}

const EMPTY: ProgramContent = { ...newDocument(), waypoints: {}, script: '' }

const areNodes = (nodes: unknown): nodes is ProgramNode[] =>
  Array.isArray(nodes) &&
  nodes.every(
    (node) => isRecord(node) && typeof node.labelName === 'string' && areNodes(node.children || []),
  )
const isProgram = (saved: unknown) =>
  isRecord(saved) &&
  areNodes(saved.Nodes) &&
  saved.Nodes.some(({ labelName }) => labelName === 'Program')

/** The program that is open in the box. Pages see it as a tree, or take its document. */
export class OpenProgram {
  content = EMPTY
  private version = 1
  private isNew = false

  constructor(
    private files: Files,
    private settings: RecordFile<Settings>,
    private robotType: string,
  ) {
    try {
      this.content = this.read(this.file)
    } catch {
      this.create() // it was never saved, or its file is damaged
    }
  }

  get file() {
    return this.settings.now.program
  }

  get isSaved() {
    return this.files.exists(this.file)
  }

  /** A sub-program is read, and the open program stays. A program has the name of its file. */
  read(file: string, saved = this.files.readRecord(file)): ProgramContent {
    if (!isProgram(saved.VuroProgram)) throw damaged(file)
    const content = { ...EMPTY, ...saved }
    const VuroProgram = {
      ...content.VuroProgram,
      name: basename(file, '.pro'),
      directory: dirname(file),
    }
    return { ...content, VuroProgram }
  }

  load(file: string) {
    this.open(file, this.read(file))
  }

  create() {
    const file = this.files.freeName('Untitled', 'PROGRAM')
    const program = { ...EMPTY.VuroProgram, Nodes: newNodes() }
    this.open(file, { ...EMPTY, ...this.stamp(file, program) })
    this.isNew = true
  }

  /** A page that holds the document sends it along. */
  save(file = this.file, { VuroProgram }: VuroProgramDocument = this.content, isOpened = true) {
    if (!isProgram(VuroProgram)) throw damaged(file)
    const content = { ...this.content, ...this.stamp(file, VuroProgram) }
    this.files.writeWithFolders(file, JSON.stringify(content, null, 2))
    if (isOpened) this.open(file, content)
  }

  get nodes() {
    return this.content.VuroProgram.Nodes
  }

  /** The names to which its nodes assign values. */
  get variableNames() {
    const names = nodesByLine(this.nodes).map(({ config }) => config && config.Variable_variable)
    return names.filter((name): name is string => typeof name === 'string' && name !== '')
  }

  nodeAt(line: number) {
    return nodesByLine(this.nodes)[line - 1] as ProgramNode | undefined
  }

  /** The waypoint at which the arm must stand before the program starts, if there is one. */
  get startNode() {
    const main = this.nodes.find(({ labelName }) => labelName === 'Program')
    if (main?.config && main.config.String_startWaypoint === '#IGNORE') return
    return nodesByLine(this.nodes).find(({ labelName }) => labelName === 'Waypoint')
  }

  get baseInfo(): ProgramBaseInfo {
    // A tree belongs to the open installation: pages take this name for it, and save under it.
    const { installation } = this.settings.now
    return {
      name: basename(this.file, '.pro'),
      version: this.version,
      programFileId: this.file,
      directory: dirname(this.file),
      saveProgramStatus: this.isSaved,
      isConsistent: this.isSaved || this.isNew, // its file may have been deleted
      installation: basename(installation, '.ins'),
      installationRelativePath: installation.slice(1),
      programRelativePath: this.file.slice(1),
    }
  }

  get tree(): ProgramTreeData {
    const { createdIn, lastSaveIn, robotSerialNumber, crcValue } = this.content.VuroProgram
    const children = this.nodes.map(treeNode)
    const mainNodeId = children.find(({ nodeId }) => nodeId === 'MainProgramNode')!.id
    return {
      ...this.baseInfo,
      mainNodeId,
      focusId: mainNodeId,
      createdIn,
      lastSaveIn,
      robotSerialNumber,
      robotType: this.robotType,
      crcValue,
      children,
    }
  }

  private open(file: string, content: ProgramContent) {
    this.version++
    this.isNew = false
    this.content = content
    this.settings.set({ program: file })
  }

  /** The document of a program that is new, or saved under this name. */
  private stamp(file: string, program: VuroProgram): VuroProgramDocument {
    const installationRelativePath = this.settings.now.installation.slice(1)
    return {
      VuroProgram: {
        ...program,
        name: basename(file, '.pro'),
        directory: dirname(file),
        installation: basename(installationRelativePath, '.ins'),
        installationRelativePath,
        robotSerialNumber: this.settings.now.robotNumber,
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
