/*
 * Opens and saves text files of the box, and adds a maker's package. All three go through
 * `openFiles`, which gets the kind of file, whether a file or a name is wanted, and a `use` that
 * sends the request for what was chosen.
 */
import { $service } from '@/link/api/service'
import { expertApi, fileApi } from '@/shared/paths'
import type { TextFile } from '@/shared/wire/records'
import { has } from '@/store/has'
import { t } from '@/texts'
import { kinds } from './kinds'
import { openFiles } from './open'
import { mayReplace } from './save-as'

/**
 * A function, so that `has.expertFiles` is read at each use.
 */
const editable = () => ({ ...kinds.all, type: has.expertFiles ? 'EDIT' : 'ALL' })

export const openTextFile = () =>
  openFiles<TextFile>({
    kind: editable(),
    wants: 'file',
    use: (_file, entry) => $service(fileApi.readFileContent, 'get', { path: entry!.path }),
  })

/** As it is named, ending included. */
export const saveTextFileAs = (content: string) =>
  openFiles({
    kind: editable(),
    wants: 'name',
    async use(file) {
      const kind = editable() // the operator may see the files of another
      const request = { type: kind.type, location: file.path }
      const { fileList } = await $service(fileApi.getFileList, 'get', request)
      // Only an exact match of the name in the target folder asks before replacing; a no ends
      // here, before anything is written.
      const exists = fileList.some(({ name }) => name === file.name)
      if (exists && !(await mayReplace(file.name, kind))) return false
      await $service(fileApi.saveEditFile, 'post', { ...file, content })
      return true
    },
  })

/** A package of the machine's maker. */
export const addOem = () =>
  openFiles({
    kind: kinds.oem,
    wants: 'file',
    roots: has.expertFiles ? { [t('root directory')]: '/', root: 'root' } : undefined,
    async use({ name, path: pathDir }) {
      await $service(expertApi.addOem, 'post', { name, pathDir })
      return true
    },
  })
