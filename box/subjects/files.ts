/*
 * Answers the requests about files and folders: listing, renaming, deleting, references and
 * downloads. Paths are joined from the location and name of a request, and the work on the files
 * themselves is left to `files`. The settings remember which program and installation are open, so
 * a rename has to carry those two paths along. The attributes of a file read its program to tell
 * its sequences and whether it fits the edition.
 */
import { basename } from 'node:path/posix'
import { kindOf } from '@/program/model/kinds'
import { isWithin } from '@/shared/formats/file-names'
import { SEQUENCE_NODES, type SequenceNode } from '@/shared/wire/files'
import type { Box } from '../box'
import { checkedName, join, nameOf, nameTaken } from '../backend/files'
import type { ProgramContent } from '../backend/open-program'
import { subject, type Routes } from '../subject'
import { fitsEdition } from './welding/edition'

const OPEN = ['program', 'installation'] as const

/** What is open keeps its name even without a file: its next save would replace any other one there. */
export const isOpenFile = ({ settings }: Pick<Box, 'settings'>, file: string) =>
  OPEN.some((open) => settings.now[open] === file)

/**
 * Looks at the top nodes of the program, in their order. Nodes of an unknown kind give undefined
 * and drop out in the filter.
 */
const sequencesIn = ({ VuroProgram }: ProgramContent) =>
  VuroProgram.Nodes.map((node) => kindOf(node)?.type.tree).filter((type) =>
    SEQUENCE_NODES.includes(type as SequenceNode),
  ) as SequenceNode[]

const routes = ({ files, archives, settings, openProgram }: Box): Routes => ({
  'GET /api/file/file-list'({ type, location = '/', name = '' }) {
    const isRoot = type === 'EDIT' && name === 'root' // an expert's other top, the same one here
    return files.list(isRoot ? '/' : join(location, name), type)
  },
  'PATCH /api/file/rename'({ name, newName, location = '/' }) {
    const [from, to] = [join(location, name), join(location, checkedName(newName))]
    // What each file will be called: from '/a' to '/b', '/a/x.pro' becomes '/b/x.pro'. A single
    // file has nothing after `from` and becomes `to`.
    const targets = files.filesUnder(from).map((file) => to + file.slice(from.length))
    // Checked before anything moves, so that a refusal leaves the files and settings as they were.
    if (targets.some((file) => isOpenFile({ settings }, file))) throw nameTaken()
    files.move(from, to)
    // What is open stays open under its new name.
    for (const open of OPEN) {
      const file = settings.now[open]
      // Covers the open file itself and one in a renamed folder, with the rest of its path kept.
      if (isWithin(file, from)) settings.set({ [open]: to + file.slice(from.length) })
    }
    return true
  },
  'POST /api/file/file-operation'({ name, aimPath }) {
    files.makeFolder(join(aimPath, checkedName(name)))
    return {}
  },
  'POST /api/file/reference-files': (request) =>
    request.files
      .flatMap(({ fileName, location }) => files.filesUnder(join(location, fileName)))
      .flatMap((file) =>
        files.referencesTo(file).map((referenceFile) => ({
          fileName: basename(file),
          referenceFile: basename(referenceFile),
        })),
      ),
  'POST /api/file/batch-delete'({ names, path }) {
    const all = names.map((name) => files.existing(join(path, name))) // all, or none
    for (const file of all) files.delete(file)
    return true
  },

  'POST /api/file/batch-download'({ names, path }) {
    const chosen = names.flatMap((name) => files.filesUnder(join(path, name)))
    // Names in the archive are relative to the folder: in '/a', '/a/x.pro' becomes 'x.pro'. In '/'
    // the slice already takes the slash, so the replacement finds none.
    const inArchive = (file: string) => file.slice(join(path).length).replace(/^\//, '')
    return archives.begin(
      'files',
      Object.fromEntries(chosen.map((file) => [inArchive(file), files.read(file)])),
    )
  },
  'GET /api/file/download': ({ name, path }) => files.read(join(path, name)),

  'POST /api/file/filePath': ({ name, type, path = '/' }) => join(path, nameOf(type, name)),
  'POST /api/file/file-attribute': ({ name, type, path = '/', loadType }) => ({
    callbackNodeIds:
      loadType === 'subPro' ? sequencesIn(openProgram.read(join(path, nameOf(type, name)))) : [],
    currentRobotIndex: 0,
    fileRecordRobotIndex: 0,
    isWelderPlugin:
      type !== 'PROGRAM' || fitsEdition({ settings, openProgram }, join(path, nameOf(type, name))),
  }),
})

export default subject({
  routes,
  since: {
    fileReferences: ['/api/file/reference-files'],
    fileAttributes: ['/api/file/file-attribute'],
  },
})
