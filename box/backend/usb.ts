import { mkdirSync } from 'node:fs'
import path from 'node:path'
import type { UsbDriveEntry } from '@/shared/robot/machine'
import { writeWhole } from './write-whole'

const MOUNTED = '/media/usb'

/** A USB drive in the box. What is copied to it lies in a folder. */
export class UsbDrive {
  entry: UsbDriveEntry = { name: 'USB', device: '/dev/sda1', path: '' }

  constructor(private folder: string) {}

  mount(isMounted: boolean) {
    this.entry = { ...this.entry, path: isMounted ? MOUNTED : '' }
  }

  /** False: nothing is mounted there. */
  copy(name: string, content: Uint8Array, to: string) {
    if (!to || to !== this.entry.path) return false
    mkdirSync(this.folder, { recursive: true })
    writeWhole(path.join(this.folder, path.basename(name)), content)
    return true
  }
}
