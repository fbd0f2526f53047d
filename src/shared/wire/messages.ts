import type { ControllerLogLevel } from '../robot/constants'

/** A message of the controller, shown by the sidebar and kept in the log. */
export interface ControllerMessage {
  code: number
  level: ControllerLogLevel
  /** A name, or empty; from a running script it is followed by a colon and the line number of the node. */
  source: string
  args: string[]
  type: number
}
