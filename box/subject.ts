import type { Gate } from '@/shared/versions/gates'
import type { RobotProxy } from '@/shared/wire/robot'
import type { Topics } from '@/shared/wire/topics'
import type { Box, LastingBox } from './box'
import type { ScriptFunctions } from './controller/lua/run'
import type { Manners } from './doors/http'
import type { SocketListener } from './doors/sockets'

// A subject adds its own keys to these interfaces: `declare module '../subject' { interface Settings { … } }`.

/** What a box is started with. */
export interface BoxOptions {}

/** What an installation file holds. */
export interface InstallationData {
  safety: Safety
}

/** What the controller enforces, from the moment it is applied. */
export interface Safety {}

/** What people set on the box. It is kept in a file of its own. */
export interface Settings {}

/** Members of `box` that outlive a restart. */
export interface LastingState {}

/** Members of `box` that each boot makes anew. */
export interface LiveState {}

/** What a test or a developer can let happen, or ask. */
export interface Switches {}

/** Further ports, by their names in `PORTS`, each with the type of its routes. */
export interface Ports {}

/** Links of several ports, each with the names of its ports. Any other port is a link of its own. */
export interface Links {}

/** What one subject tells the others, by `box.emit`. */
export interface Hooks {
  /** The last step of a boot, before the ports open. */
  started(): void
  /** At a boot, after a load and after New. */
  installationReplaced(): void
  /** After each edit, and after `installationReplaced`. */
  installationChanged(): void
  /** With those that were set. */
  settingsChanged(values: Partial<Settings>): void
  /** `installation.inForce` is new. */
  safetyApplied(): void
}

/** What travels in the address arrives as text. */
type Texts<Query> = Query extends object ? { [Name in keyof Query]: string } : Query
type Arrived<Name, Args> = Name extends `GET ${string}`
  ? { [I in keyof Args]: Texts<Args[I]> }
  : Args

/** HTTP services, typed by `BoxApi`. Where nobody reads an answer it may be anything. */
export type Routes<Api = BoxApi> = {
  [Name in keyof Api]?: Api[Name] extends (...args: infer Args) => infer Reply
    ? (
        ...args: Arrived<Name, Args> & unknown[]
      ) => void extends Reply ? unknown : Reply | Promise<Reply>
    : never
}

/** A service that listens on a port of its own. */
export interface Port<Api = object> extends Manners {
  /** The port is cut and opened together with the other ports of this link. */
  link?: keyof Links
  routes?: Routes<Api>
  sockets?: SocketListener
}
export type PortTable = { [Name in keyof Ports]: Port<Ports[Name]> }

/** Calls of the robot SDK. Subjects share an interface that is got without arguments: `getRobotState: { isSteady }`. */
export type SdkCalls = {
  [Name in keyof RobotProxy]?: RobotProxy[Name] extends () => infer Calls
    ? Calls extends Promise<unknown>
      ? RobotProxy[Name]
      : Partial<Calls>
    : RobotProxy[Name]
}

/** What each topic tells now. */
export type TopicSources = { [Name in Exclude<keyof Topics, 'message'>]?: () => Topics[Name] }

export type { ScriptFunctions }

/** All that the box has and does about one thing. A key that two subjects give stops the start. */
export interface Subject {
  /** Defaults of the subject's options. Each is an option of the command line too. */
  options?: Partial<BoxOptions>

  // As they leave the factory. What a saved file lacks is taken from here.
  installation?: Partial<Omit<InstallationData, 'safety'>>
  safety?: Partial<Safety>
  settings?: Partial<Settings>
  /** The files of a fresh box, by their paths. */
  files?: (options: BoxOptions) => Record<string, string | Uint8Array>
  /** Pictures and models of devices, by their names below "/public/vuro_description/". */
  publicFiles?: () => Record<string, string>
  /** Brings an installation file of an earlier form up to date. */
  upgrade?: (saved: InstallationData) => InstallationData

  // While these two are called, the state of other subjects isn't there yet: keep `box` and look later.
  lasting?: (box: LastingBox) => Partial<LastingState>
  live?: (box: Box) => Partial<LiveState>

  // What follows is called at each boot, when all state is there.
  routes?: (box: Box) => Routes
  ports?: (box: Box) => Partial<PortTable>
  sdk?: (box: Box) => SdkCalls
  topics?: (box: Box) => TopicSources
  // Functions of Lua.
  /** What operators can write in any script, and in expressions. */
  lua?: (box: Box) => ScriptFunctions
  /** What scripts in the background can't call: it moves the arm, changes its tool or asks the operator. */
  luaOfProgram?: (box: Box) => ScriptFunctions
  /** What only the nodes of a program call. No operator is offered it. */
  luaOfNodes?: (box: Box) => ScriptFunctions
  switches?: (box: Box) => Partial<Switches>
  on?: (box: Box) => Partial<Hooks>

  /** A box that is older than the gate doesn't know the paths that begin so. */
  since?: Partial<Record<Gate, string[]>>
}

export const subject = (parts: Subject) => parts
