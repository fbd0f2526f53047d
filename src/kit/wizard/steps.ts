import type { IconName } from '../icons'

/** A step of a wizard. What it shows stands in the slot of its name. */
export interface WizardStep {
  /** In the list of steps. Neighbours with the same caption are one entry there. */
  caption: string
  /** Stands in the heading in place of the step's number. */
  icon?: IconName
  /** Shown there as a tick or a cross, wherever the operator is. */
  isRight?: boolean
  /** Of the main button; otherwise "Next", and "Finish" on the last step. */
  button?: string
  /** The main button waits until then. */
  isReady?: boolean
  /** Comes before the next step, which waits for it; `false` stays. */
  leave?(): Promise<boolean | void> | boolean | void
}
