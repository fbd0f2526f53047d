import { Handled } from '@/shared/waiting/handled'

/** The kinds of failure, each with an alert of its own. */
export type FailureKind = 'interrupted' | 'robot' | 'pose' | 'sensor'

/** Ends a measurement. The wizard shows its alert. */
export class Failure extends Handled {
  constructor(readonly kind: FailureKind) {
    super(`The measurement has failed: ${kind}`)
  }
}
