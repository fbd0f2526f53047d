import { ofBox } from './key'

/** The files of the program that the backend holds. */
export const newProgramTree = {
  saveProgramStatus: ofBox(false),
  isConsistent: ofBox(false), // the program equals its saved file
  programFileDirectory: ofBox(''),
  programFileName: ofBox(''),
  programRelativePath: {
    ...ofBox(''),
    read: (path: string | undefined) => (path ?? '').replaceAll('\\', '/'),
  },
}
