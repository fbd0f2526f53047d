import { endingOf } from '@/shared/formats/file-names'
import type { PackageType } from '@/shared/wire/update'
import type { LastingBox } from '../../box'
import { Refusal } from '../../doors/refusal'

// The one store behind packages, versions and free space. Its sizes are figures, not bytes on this machine.

export const MIB = 2 ** 20
export const DISK_SIZE = 32 * 1024 * MIB
export const VERSION_SIZE = 1200 * MIB

export interface Package {
  name: string
  size: number
  date: string
  /** Empty for a file that is no sound package. */
  version: string
  md5?: string
}

export type JunkGroup = 'logFiles' | 'zipFiles' | 'shortcutFiles' | 'otherFiles'

export interface DiskState {
  packages: Package[]
  versions: string[]
  running: string
  /** The version that runs from the next start on. */
  next: string
  /** The running version goes when another one has taken its place. */
  dropsRunning: boolean
  junk: { group: JunkGroup; path: string; size: number }[]
  /** Bytes that nobody can free. */
  system: number
}

const TYPES: Record<string, PackageType | undefined> = {
  '.run': 'Software',
  '.firm': 'Firmware',
  '.apk': 'Client',
  '.hap': 'Client',
  '.sh': 'Patch',
}
export const typeOf = (name: string) => TYPES[endingOf(name)]

export const sizeOfAll = (things: readonly { size: number }[]) =>
  things.reduce((sum, { size }) => sum + size, 0)

export class Disk {
  constructor(private settings: LastingBox['settings']) {}

  get now() {
    return this.settings.now.disk
  }

  set(changed: Partial<DiskState>) {
    this.settings.set({ disk: { ...this.now, ...changed } })
  }

  get used() {
    const { system, packages, junk, versions } = this.now
    return system + sizeOfAll(packages) + sizeOfAll(junk) + versions.length * VERSION_SIZE
  }

  get free() {
    return Math.max(0, DISK_SIZE - this.used)
  }

  needs(bytes: number) {
    if (bytes > this.free) throw new Refusal(6010, 'The disk is full', '磁盘空间不足')
  }

  find = (name: string) => this.now.packages.find((one) => one.name === name)

  stored(name: string) {
    const found = this.find(name)
    if (!found) throw new Refusal(6010, `${name} is not on the control box`, `${name} 不存在`)
    return found
  }

  /** In place of one of the same name. */
  add(added: Package) {
    this.set({ packages: [...this.now.packages.filter(({ name }) => name !== added.name), added] })
  }

  remove(name: string) {
    this.set({ packages: this.now.packages.filter((one) => one.name !== name) })
  }

  isNeeded = (version: string) => version === this.now.running || version === this.now.next

  uninstall(version: string) {
    if (this.isNeeded(version))
      throw new Refusal(6010, 'The version in use stays', '不能卸载正在使用的版本')
    this.set({ versions: this.now.versions.filter((one) => one !== version) })
  }

  startNext() {
    const { running, next, dropsRunning } = this.now
    if (next === running) return
    this.set({ running: next, dropsRunning: false })
    if (dropsRunning) this.uninstall(running)
  }
}
