import path from 'node:path'
import type { UsbDriveEntry } from '@/shared/robot/machine'
import { Files } from './files'

const DRIVES = [
  { name: 'USB', device: '/dev/sda1', place: '/media/usb' },
  { name: 'SERVICE', device: '/dev/sdb1', place: '/media/service' },
]

/** The USB drives in the box. What is on each lies in a folder. */
export class UsbDrives {
  readonly all

  constructor(folder: string) {
    this.all = DRIVES.map((drive) => ({
      ...drive,
      isPlugged: true,
      isMounted: false,
      files: new Files(path.join(folder, drive.name)),
    }))
  }

  get entries(): UsbDriveEntry[] {
    return this.all
      .filter(({ isPlugged }) => isPlugged)
      .map(({ name, device, place, isMounted }) => ({ name, device, path: isMounted ? place : '' }))
  }

  /** Nothing, if no drive is mounted there. */
  filesAt = (place: string) =>
    this.all.find((drive) => drive.isMounted && drive.place === place)?.files

  /** False: nothing is mounted there. */
  copy(name: string, content: Uint8Array, to: string) {
    const files = this.filesAt(to)
    files?.write(path.basename(name), content)
    return !!files
  }
}
