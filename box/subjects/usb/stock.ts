/*
 * Makes up the files that `mount` puts on an empty drive. The packages are built by `packageFile`
 * from a version and a size, while programs, the installation and the archive come from the
 * factory data of the box.
 */
import { zipSync } from 'fflate'
import { TRACK_INTERVAL } from '@/shared/program/track'
import type { Box } from '../../box'
import { factoryFiles } from '../../gather'
import { packageFile } from '../update/description'
import { MIB } from '../update/disk'

const SCRIPT = 'textmsg("Hello from a USB drive")\n'

/** What is on the drives at first, by their names: between them a file of every kind. */
export function stockOf(box: Box, drive: string): Record<string, string | Uint8Array> {
  // Any other name gets the second set below.
  if (drive === 'SERVICE')
    return {
      'controller-1.0.3+b47.run': packageFile({ version: '1.0.3', size: 625 * MIB }),
      'firmware_update-1.3.1.firm': packageFile({ version: '1.3.1', size: 11 * MIB }),
      'vuro_magic_fan.sh': '# The simulated box only notes that this was run.\n',
      'workshop.oem': packageFile({ version: '1.0.0', size: MIB }),
      'label-printer.ext': '',
    }

  // The record needs two points: the home position, and the same with its first joint 0.02
  // further.
  const { home } = box.factory.installation
  const examples = Object.entries(factoryFiles(box))
  // The first factory program serves as the example under several names. There must be at least
  // one, or taking the pair apart throws.
  const [name, program] = examples.find(([file]) => file.endsWith('.pro'))!
  return {
    'from-usb.pro': program,
    'from-usb.ins': JSON.stringify(box.factory.installation),
    'from-usb.lua': SCRIPT,
    'from-usb.rec': JSON.stringify({
      interval: TRACK_INTERVAL,
      count: 2,
      points: [home, home.with(0, home[0] + 0.02)].map((angles) => ({ angles })),
    }),
    'programs.zip': zipSync({
      [name.replace(/^\//, '')]: Buffer.from(program),
      'line-2/station.pro': Buffer.from(program),
      'line-2/hello.lua': Buffer.from(SCRIPT),
    }),
  }
}
