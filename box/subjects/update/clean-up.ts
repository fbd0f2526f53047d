/*
 * Lists what can be removed from the disk of the box and removes what a page chooses from it.
 * `junkOf` gathers four sources into one list, in which each entry brings its own way to be
 * removed. Both the layout and the cleaning build that list anew, so a path is judged by what is
 * there at the time of the request.
 */
import { nameIn } from '@/shared/formats/file-names'
import { sizeText } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { DISK_SIZE, sizeOfAll, VERSION_SIZE, type JunkGroup } from './disk'
import { PACKAGES } from './take-file'

interface Junk {
  group: JunkGroup | 'installFiles' | 'softwarePakege'
  path: string
  size: number
  remove(): void
}

/** All that may go. A path is only a key to this list. */
const junkOf = ({ disk, chunks }: Box): Junk[] => [
  ...disk.now.junk.map((one) => ({
    ...one,
    // Reads the junk at the time of the removal, not when the list was made. Several removals in a
    // row thus build on each other, and none brings back what the one before took away.
    remove: () => disk.set({ junk: disk.now.junk.filter(({ path }) => path !== one.path) }),
  })),
  ...disk.now.versions
    .filter((version) => !disk.isNeeded(version))
    .map<Junk>((version) => ({
      group: 'installFiles',
      path: `/versions/${version}`,
      size: VERSION_SIZE,
      remove: () => disk.uninstall(version),
    })),
  ...disk.now.packages.map<Junk>(({ name, size }) => ({
    group: 'softwarePakege',
    path: `${PACKAGES}/${name}`,
    size,
    remove: () => disk.remove(name),
  })),
  ...chunks.filesUnder('/').map<Junk>((file) => ({
    group: 'otherFiles',
    path: `/uploads${file}`,
    size: chunks.sizeOf(file),
    // The upload goes by its own path; the '/uploads' in front only sets it apart in the list.
    remove: () => chunks.delete(file),
  })),
]

export const cleanUpRoutes = (box: Box): Routes => ({
  'GET /api/update/disk-avail-space': () => ({
    availProportion: Math.round((100 * box.disk.free) / DISK_SIZE),
  }),

  'GET /api/disk-cleanup/disk-layout'() {
    const junk = junkOf(box)
    const filesOf = (group: Junk['group']) =>
      junk
        .filter((one) => one.group === group)
        .map(({ path, size }) => ({ name: nameIn(path), size, path }))
    // What can be cleaned up is shown by itself and therefore taken out of `used`: 30 GB in use
    // with 10 GB of junk are shown as 20 and 10. The lower limit keeps the difference from falling
    // below zero.
    return {
      totalSize: sizeText(DISK_SIZE),
      used: sizeText(Math.max(0, box.disk.used - sizeOfAll(junk))),
      cleanup: sizeText(sizeOfAll(junk)),
      available: sizeText(box.disk.free),
      logFiles: filesOf('logFiles'),
      installFiles: filesOf('installFiles'),
      zipFiles: filesOf('zipFiles'),
      shortcutFiles: filesOf('shortcutFiles'),
      otherFiles: filesOf('otherFiles'),
      softwarePakege: filesOf('softwarePakege'),
    }
  },

  'POST /api/disk-cleanup/cleanup-file'({ files }) {
    const chosen = junkOf(box).filter(({ path }) => files.includes(path))
    // The set counts a path that was sent twice once. Of '/a', '/a' and '/b' with only '/a' in the
    // list, one is found for two paths, so the request is refused as a whole before anything is
    // removed.
    if (chosen.length < new Set(files).size)
      throw new Refusal(6010, 'Only what is listed can be cleaned up', '只能清理列表中的文件')
    for (const { remove } of chosen) remove()
    return true
  },
})
