/*
 * Holds the packages that the update server offers and the disk of a new box. Both are records
 * made by `offer`, which takes the version from the file name, so name and version can't drift
 * apart.
 */
import { versionInName } from '@/shared/formats/packages'
import { MIB, type DiskState, type Package } from './disk'

const offer = (name: string, mebibytes: number, date: string): Package => ({
  name,
  size: mebibytes * MIB,
  date,
  version: versionInName(name),
})

/** What the update server offers. */
export const OFFERED = [
  offer('controller-1.1.0+b52.run', 640, '2025-06-10'),
  offer('controller-1.2.0-rc.1+b60.run', 655, '2025-08-21'),
  offer('firmware_update-1.4.0.firm', 12, '2025-07-02'),
  offer('firmware_update_stable-1.3.2.firm', 9, '2025-04-15'),
  offer('pendant-2.1.0.apk', 85, '2025-06-10'),
]

/**
 * About 8541 MiB are in use: 4000 for the system, 1232 for packages, 909 for junk and 2400 for two
 * versions. `next` equals `running`, so the first start changes nothing.
 */
export const FRESH_DISK: DiskState = {
  packages: [
    offer('controller-1.0.0+b41.run', 620, '2025-01-10'),
    offer('controller-0.9.2+b33.run', 600, '2024-09-30'),
    offer('firmware_update-1.3.0.firm', 11, '2025-03-18'),
    offer('vuro_magic_clock-1.0.1.sh', 1, '2025-02-07'),
  ],
  versions: ['0.9.2', '1.0.0'],
  running: '1.0.0',
  next: '1.0.0',
  dropsRunning: false,
  junk: [
    { group: 'logFiles', path: '/log/backend.log.1', size: 180 * MIB },
    { group: 'logFiles', path: '/log/controller.log.1', size: 420 * MIB },
    { group: 'zipFiles', path: '/log/packed/log-20250301.zip', size: 64 * MIB },
    { group: 'shortcutFiles', path: '/desktop/controller-0.9.0.link', size: 4096 },
    { group: 'otherFiles', path: '/tmp/backend.log.1', size: 35 * MIB },
    { group: 'otherFiles', path: '/tmp/core.dump', size: 210 * MIB },
  ],
  system: 4000 * MIB,
}
