import { crc32 } from 'node:zlib'
import { isRecord } from '@/shared/wire/shape'
import type { Emit, LastingBox } from '../box'
import type { InstallationData, Safety } from '../subject'
import { checkType, filledIn } from '../types/check'
import { damaged, join } from './files'

/** Whether a shape is drawn is nothing that the controller enforces. */
const checksum = (safety: Safety) =>
  crc32(JSON.stringify(safety, (key, value) => (key === 'visible' ? undefined : value)))

/** The installation that is open, with its edits, and the safety settings that the controller enforces. */
export class Installation {
  /** `set` and `setSafety` replace its values. No value is changed inside. */
  data: InstallationData
  inForce: Safety
  private factory: InstallationData

  constructor(
    private box: LastingBox,
    private emit: Emit,
  ) {
    this.data = this.factory = box.factory.installation
    this.inForce = this.data.safety
  }

  get file() {
    return this.box.settings.now.installation
  }

  get checksumInForce() {
    return checksum(this.inForce)
  }

  /** The one that was open last. A new one if that was never saved, was deleted or is damaged: its file stays. */
  open() {
    let data: InstallationData
    try {
      data = this.read(this.file)
    } catch (error) {
      this.box.log.noteFailure((error as Error).message)
      return this.create(false)
    }
    this.replace(data, this.file)
  }

  load(file: string) {
    this.replace(this.read(file), file)
  }

  /** With the safety settings in force: those of a file are applied when it is opened, also at a start. */
  save(file = this.file) {
    const saved = { ...this.data, safety: this.inForce }
    this.box.files.writeWithFolders(file, JSON.stringify(saved, null, 2))
    this.box.settings.set({ installation: file })
  }

  create(keepsSafety: boolean) {
    const safety = keepsSafety ? this.inForce : this.factory.safety // never edits that nobody applied
    this.replace({ ...this.factory, safety }, this.box.files.freeName('Untitled', 'INSTALLATION'))
  }

  set(part: Partial<InstallationData>) {
    const data = { ...this.data, ...part }
    checkType('installation', data, this.box.types.installation)
    this.data = data
    this.emit('installationChanged')
  }

  /** An edit: the controller knows nothing of it before `apply`. */
  setSafety(part: Partial<Safety>) {
    this.set({ safety: { ...this.data.safety, ...part } })
  }

  /** The controller takes over the safety settings as they are now. */
  apply() {
    this.inForce = this.data.safety
    this.emit('safetyApplied')
  }

  /** Whether the controller runs the safety settings of a file, of "MEMORY" or of "DEFAULT". */
  enforces(source: string, folder: string) {
    const sources: Record<string, InstallationData> = { MEMORY: this.data, DEFAULT: this.factory }
    const { safety } = sources[source] ?? this.read(join(folder, source))
    return checksum(safety) === this.checksumInForce
  }

  /** What the file lacks is as in a new one. */
  read(file: string, saved = this.box.files.readRecord(file)): InstallationData {
    const { subjects, types } = this.box
    if (!isRecord(saved.safety)) throw damaged(file) // every installation has had that
    try {
      // Half a safety setting is damage: the factory's limits may be wider than those that were lost.
      const safety = { ...this.factory.safety, ...saved.safety }
      const filled = { ...filledIn(saved, this.factory, types.installation), safety }
      const data = subjects.reduce((older, { upgrade }) => upgrade?.(older) ?? older, filled)
      checkType('installation', data, types.installation)
      return data
    } catch {
      throw damaged(file)
    }
  }

  private replace(data: InstallationData, file: string) {
    this.data = data
    this.box.settings.set({ installation: file })
    this.apply()
    this.emit('installationReplaced')
    this.emit('installationChanged')
  }
}
