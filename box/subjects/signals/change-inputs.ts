import type { IoKind } from '@/shared/wire/io'
import type { Box } from '../../box'
import { safetyActionOf } from '../safety-io/pins'
import { signalsOfKind } from './channels'

const STEPS = 37 // from one end of an analog range to the other

/** Gives each input of a kind another value. One that commands the robot is left alone. */
export function changeInputs(box: Box, kind: IoKind) {
  for (const input of signalsOfKind(box, kind)) {
    if (input.action || (kind === 'safetyInput' && safetyActionOf(box, input))) continue
    if (!input.range) input.write(1 - input.read())
    else {
      const { min, max } = input.range
      const next = input.read() + (max - min) / STEPS
      input.write(next > max ? min : next)
    }
  }
}
