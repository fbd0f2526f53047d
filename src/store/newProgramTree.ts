import { key } from './key'

/** The files of the program that the backend holds. */
export const newProgramTree = {
  saveProgramStatus: key(false, false),
  isConsistent: key(false, false), // the program equals its saved file
  programFileDirectory: key('', ''),
  programFileName: key('', ''),
  programRelativePath: {
    ...key('', ''),
    read: (path: string | undefined) => (path ?? '').replaceAll('\\', '/'),
  },
}
