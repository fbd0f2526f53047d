import { Handled } from '@/shared/waiting/handled'

/** By the alert that tells of it. */
export type FailureKind = 'interrupted' | 'robot' | 'pose' | 'sensor'

/** Ends a measurement. The wizard shows its alert. */
export class Failure extends Handled {
  constructor(readonly kind: FailureKind) {
    super(`The measurement has failed: ${kind}`)
  }
}
