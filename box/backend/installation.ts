import { crc32 } from 'node:zlib'
import { dot, minus } from '@/shared/geometry/frame'
import { pose_trans } from '@/shared/geometry/pose'
import type { Obstacle, SafetyPlane } from '@/shared/wire/installation'
import type { Arm } from '../controller/arm'
import {
  factoryInstallation,
  factorySafety,
  type InstallationData,
  type ObstacleSetting,
  type PlaneSetting,
  type Safety,
} from './factory-installation'
import { join, type Files } from './files'
import type { RecordFile } from './folder'
import type { Settings } from './settings'

const checksum = (safety: Safety) => crc32(JSON.stringify(safety))

/** The installation that is open, with its edits, and the safety settings that the controller enforces. */
export class Installation {
  data = factoryInstallation
  inForce = factorySafety

  constructor(
    private files: Files,
    private settings: RecordFile<Settings>,
    private arm: Arm,
  ) {
    try {
      this.load(this.file)
    } catch {
      this.apply() // it was never saved, or its file is damaged
    }
  }

  get file() {
    return this.settings.now.installation
  }

  load(file: string) {
    this.data = this.read(file)
    this.apply()
    this.settings.set({ installation: file })
  }

  save(file = this.file) {
    this.files.write(file, JSON.stringify(this.data, null, 2))
    this.settings.set({ installation: file })
  }

  create(keepsSafety: boolean) {
    const safety = keepsSafety ? this.data.safety : factorySafety
    this.data = { ...factoryInstallation, safety }
    this.apply()
    this.settings.set({ installation: this.files.freeName('Untitled', 'INSTALLATION') })
  }

  set(part: Partial<InstallationData>) {
    this.data = { ...this.data, ...part }
  }

  /** The controller takes over the safety settings as they are now. */
  apply() {
    this.inForce = this.data.safety
    const { normalMin, normalMax } = this.inForce.jointLimits
    this.arm.limits = { min: normalMin, max: normalMax }
    this.arm.safetyChecksum = checksum(this.inForce)
  }

  /** Whether the controller runs the safety settings of a file, of "MEMORY" or of "DEFAULT". */
  enforces(source: string, folder: string) {
    const sources: Record<string, Safety> = { MEMORY: this.data.safety, DEFAULT: factorySafety }
    const safety = sources[source] ?? this.read(join(folder, source)).safety
    return checksum(safety) === this.arm.safetyChecksum
  }

  feature(id: string) {
    const { features } = this.data
    return features.find((feature) => feature.id === id) ?? features[0]
  }

  plane = (setting: PlaneSetting): SafetyPlane => {
    const { name, pose } = this.feature(setting.feature_id)
    const normal = minus(pose_trans(pose, [0, 0, 1, 0, 0, 0]).slice(0, 3), pose.slice(0, 3))
    const distance = dot(normal, pose)
    return {
      ...setting,
      feature_name: name,
      feature_pose: pose,
      needRefresh: false,
      plane_normal: normal,
      distance_to_origin: distance,
      parameter: [...normal, distance + setting.displacement],
    }
  }

  obstacle = (setting: ObstacleSetting): Obstacle => {
    const { name, pose } = this.feature(setting.feature_id)
    const low = [setting.x_minus, setting.y_minus, setting.z_minus]
    const high = [setting.x_plus, setting.y_plus, setting.z_plus]
    const centre = low.map((value, axis) => (value + high[axis]) / 2)
    return {
      ...setting,
      feature_name: name,
      feature_pose: pose,
      needRefresh: false,
      pose: pose_trans(pose, [...centre, 0, 0, 0]),
      size: minus(high, low),
    }
  }

  /** What the file lacks is as in a new one. */
  private read = (file: string): InstallationData => ({
    ...factoryInstallation,
    ...this.files.readRecord(file),
  })
}
