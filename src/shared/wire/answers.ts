import type { ApiReply } from './api'
import type { AppStoreApi } from './app-store'
import type { LogCenterApi } from './log-center'
import type { AgvRealTimeData } from './mobile-base'
import type { RobotProxy } from './robot'
import type { FromBackend } from './socket'
import type { ProgramEvents, Topics } from './topics'

/** What all interfaces of the robot offer together. */
type Joined<Parts> = (Parts extends unknown ? (part: Parts) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never
type InterfaceOf<Call> = Call extends (...args: never[]) => infer Given
  ? Exclude<Given, Promise<unknown>>
  : never

/** All that the page hears, by who says it. `tools/answer-forms.ts` reads off it how the page wants each value. */
export interface Answers {
  /** `reply` is the envelope. Functions of nodes share one path, and each has its own answer. */
  backend: BoxApi & NodeFunctions & { reply: ApiReply }
  messages: FromBackend
  topics: Topics & ProgramEvents
  robot: RobotProxy & Joined<InterfaceOf<RobotProxy[keyof RobotProxy]>>
  logCenter: LogCenterApi
  appStore: AppStoreApi
  mobileBase: { record: AgvRealTimeData; link: { connected: boolean } }
}
