/*
 * Serves the USB drives of the box: it lists and mounts them, sorts their files by ending, and
 * imports packages, patches and programs from them. File contents come through `read`, which
 * refuses when no drive is mounted at the path. An archive is unpacked once to show its tree and
 * again to import from it, so nothing has to be kept between the two requests. Mounting and the
 * switches change the drive objects in place and then tell the clients the new list.
 */
import { endingOf } from '@/shared/formats/file-names'
import { isPatchName, UsbKind } from '@/shared/formats/packages'
import { MsgTypeEnum } from '@/shared/wire/socket'
import type { UsbFile } from '@/shared/wire/usb-import'
import { checkedName, join } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { notePatch } from '../update/packages'
import { checkFile, takeFile } from '../update/take-file'
import { programsIn, treeOf } from './archive'
import { stockOf } from './stock'

declare module '../../subject' {
  interface Switches {
    /** "USB" or "SERVICE". */
    plugDrive(name: string, isPlugged: boolean): void
    /** Plugs it in and mounts it. */
    mountDrive(name: string): void
  }
}

/**
 * The kinds the page can filter by. The first has no ending, so `kindOf` doesn't give it to a
 * file.
 */
const KINDS = [
  { name: 'All', value: UsbKind.ALL },
  { name: 'Software', value: 1, ending: '.run' },
  { name: 'Firmware', value: 2, ending: '.firm' },
  { name: 'Shell', value: UsbKind.PATCH, ending: '.sh' },
  { name: 'Record', value: 3, ending: '.rec' },
  { name: 'Program', value: 4, ending: '.pro' },
  { name: 'Extensions', value: 7, ending: '.ext' },
  { name: 'Configure', value: 5, ending: '.ins' },
  { name: 'Lua', value: 6, ending: '.lua' },
  { name: 'OEM', value: 9, ending: '.oem' },
  { name: 'Archive', value: UsbKind.ARCHIVE, ending: '.zip' },
]
/**
 * Undefined for an ending that isn't in the list; disk-file leaves such files out.
 */
const kindOf = (name: string) => KINDS.find(({ ending }) => ending === endingOf(name))?.value

const tellDrives = ({ clients, usb }: Box) => clients.tell(MsgTypeEnum.USB_DRIVE_LIST, usb.entries)

/**
 * Also serves to unmount: with `isMounted` false the drive stays plugged in.
 */
function mount(box: Box, drive: Box['usb']['all'][number], isMounted: boolean) {
  // Only an empty drive gets its first files, so mounting again keeps what is already on it.
  if (drive.files.isEmpty)
    for (const file of Object.entries(stockOf(box, drive.name))) drive.files.write(...file)
  Object.assign(drive, { isPlugged: true, isMounted })
  // Comes last, so that the clients get the state just set.
  tellDrives(box)
}

function routes(box: Box): Routes {
  const { usb, files } = box
  // Without a mounted drive the list is empty, while `read` refuses in the same case.
  const filesAt = (path: string) => usb.filesAt(path)?.list('/', 'ALL').fileList ?? []
  function read({ path, name }: UsbFile) {
    const drive = usb.filesAt(path)
    if (!drive) throw new Refusal(6010, 'No USB drive is mounted', '未挂载 U 盘')
    return drive.read(checkedName(name))
  }

  return {
    'GET /api/import/getDiskName': () => usb.entries,
    'POST /api/import/mount-disk'({ device, isMount }) {
      // A drive that isn't plugged in can't be mounted by a client; the reply is then false. The
      // `mountDrive` switch has no such condition.
      const drive = usb.all.find((one) => one.isPlugged && one.device === device)
      if (!drive) return false
      mount(box, drive, isMount)
      return true
    },

    'GET /api/import/file-enum': () => KINDS.map(({ name, value }) => ({ name, value })),
    'POST /api/import/disk-file': ({ path, name: search, status: wanted }) =>
      filesAt(path).flatMap(({ name }) => {
        const status = kindOf(name)
        const isFound = name.toLowerCase().includes(search.toLowerCase())
        // A wanted status of 0 or none lets all known kinds through. The search ignores case and
        // finds its text anywhere in the name.
        return status && isFound && (!wanted || status === wanted) ? [{ name, status }] : []
      }),
    'POST /api/import/import-disk-file'(file) {
      takeFile(box, file.name, read(file))
      return true
    },
    'POST /api/import/run-patch'(patch) {
      const content = read(patch)
      // Both the ending and the patch name must fit, otherwise the reply is 0 and nothing is
      // noted. The file has been read by then, so a missing drive is refused first.
      if (kindOf(patch.name) !== UsbKind.PATCH || !isPatchName(patch.name)) return 0
      if (patch.hasImport) takeFile(box, patch.name, content)
      notePatch(box, patch.name)
      return 1
    },

    'POST /api/import/extract-program': (archive) =>
      treeOf(programsIn(archive.name, read(archive)), {
        // Compares with the folder the programs would go to, which is how the tree marks names
        // already in use there.
        has: (path) => files.exists(join(archive.aimDir, path)),
        lastDate: filesAt(archive.path).find(({ name }) => name === archive.name)!.lastDate,
      }),
    'POST /api/import/import-program'({ importFiles, hasCovered, ...archive }) {
      const programs = programsIn(archive.name, read(archive))
      const folder = files.existing(join(archive.aimDir))
      // One unknown path refuses the whole import before anything is written.
      if (!importFiles.every((path) => programs.has(path)))
        throw new Refusal(6010, 'The archive holds no such file', '压缩包中没有此文件')
      // Without `hasCovered`, files that already exist are passed over silently and the reply is
      // still true.
      const wanted = importFiles
        .map((path) => ({ file: join(folder, path), content: Buffer.from(programs.get(path)!) }))
        .filter(({ file }) => hasCovered || !files.exists(file))
      for (const { file, content } of wanted) checkFile(box, file, content) // all, or none
      for (const { file, content } of wanted) files.writeWithFolders(file, content)
      return true
    },
  }
}

export default subject({
  routes,
  since: { fileKindLists: ['/api/import/file-enum'] },
  on: (box) => ({
    // Only the first drive is mounted: the other one is left for the operator.
    started() {
      const [drive] = box.usb.all
      if (drive.isPlugged) mount(box, drive, true)
    },
  }),
  switches: (box) => ({
    plugDrive(name, isPlugged) {
      const drive = box.usb.all.find((one) => one.name === name)
      // Plugging in and pulling out both leave the drive unmounted; mounting is a step of its own.
      // The files on it stay, so they are there when it returns.
      if (drive) Object.assign(drive, { isPlugged, isMounted: false })
      // Runs for an unknown name too: the clients then get an unchanged list.
      tellDrives(box)
    },
    mountDrive(name) {
      const drive = box.usb.all.find((one) => one.name === name)
      if (drive) mount(box, drive, true)
    },
  }),
})
