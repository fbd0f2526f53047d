import {
  Pushed,
  type AppStoreApi,
  type AppStoreMessage,
  type Pushes,
} from '@/shared/wire/app-store'
import type { AppStoreRecord, AppStoreVersion, Feature } from '@/shared/wire/app-store'
import { fits, isRecord, number, optional, text, type Shape } from '@/shared/wire/shape'

const record: Shape<AppStoreRecord> = {
  name: optional(text),
  tags: optional([optional<string>(text)]),
  features: optional([(value): value is Feature => text(value)]),
}
const version: Shape<AppStoreVersion> = { name: text, version: text }

/** An empty list may come as nothing. */
export const replyShapes: { [Name in keyof AppStoreApi]?: Shape<ReturnType<AppStoreApi[Name]>> } = {
  'GET /app/getEnum': [{ name: text }],
  'POST /app/getAppList': { data: optional([record]) },
  'POST /appVersion/getVersionList': { data: optional([version]) },
  'GET /app/getServerUrl': { data: optional([text]) },
  'GET /app/getServerApp': { data: optional([{ appName: text, fileSize: number }]) },
  'GET /sysConfig/getSysConfig': { data: {} },
}

const messageShapes: { [Type in keyof Pushes]: Shape<Pushes[Type]> } = {
  [Pushed.PROGRESS]: { value: { appName: text, progress: optional(number) } },
  [Pushed.RUN_STATES]: { statusValues: [{}] },
  [Pushed.LOG]: { value: { appName: text, log: optional(text) } },
  [Pushed.RESULT]: { value: { appName: text } },
  [Pushed.UPGRADE]: { value: optional({}) },
}

/** Nothing for a frame that is no message of the store, such as "pong". */
export function readMessage(frame: string) {
  try {
    const message: unknown = JSON.parse(frame)
    if (!isRecord(message) || !text(message.type) || !Object.hasOwn(messageShapes, message.type))
      return
    const shape = messageShapes[message.type as keyof Pushes] as Shape<unknown>
    return fits(message, shape) ? (message as AppStoreMessage) : undefined
  } catch {
    return undefined
  }
}
