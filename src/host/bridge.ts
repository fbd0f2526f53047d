import { Pending } from '@/shared/waiting/pending'
import type { BackendWsMessage } from '@/shared/wire/socket'
import type { TopicDelivery } from '@/shared/wire/topics'
import { writeLog } from './log'

/** What travels on the two channels of calls, as text. A reply carries the id of its request. */
interface BridgeMessage {
  request: boolean
  method: string
  params?: unknown
  id: string
}

/** The application around the page: two functions take our messages, the others are ours and take its own. */
interface VuroJsBridge {
  webToNativeRpcBridge?(message: string): void
  webToNativeWsBridge?(message: string): void
  nativeToWebRpcBridge?(message: string): void
  nativeToWebRtdeBridge?(delivery: string): void
  nativeToWebWsBridge?(message: string | BackendWsMessage): void
}

declare global {
  var vuroJsBridge: VuroJsBridge | undefined
}

type Handler = (params: never) => unknown
type Stop = () => void

const host = globalThis.vuroJsBridge
const replies = new Pending<unknown>()
const handlers = new Map<string, { handler: Handler; replies: boolean }>()
const listeners = new Map<string, Set<Handler>>()
let lastRequest = 0

/** What the control box sends, over sockets of our own or relayed by the host. The links say who takes it. */
export const incoming = {
  topic: (_delivery: TopicDelivery): void => {},
  /** The controller has answered something. */
  reply: (): void => {},
  backend: (_message: BackendWsMessage): void => {},
}

export const JsBridge = {
  isPresent: !!host,

  /** Asks the host when there is a time-out, in ms; otherwise it only tells it. */
  callNative<Reply = void>(method: string, params: unknown = {}, timeout?: number) {
    const id = `${method}_${Date.now()}_${++lastRequest}`
    const reply = timeout
      ? replies.wait(id, timeout, `[JSBridge] call ${method} reply timeout`)
      : Promise.resolve()
    post('webToNativeRpcBridge', { request: true, method, params, id })
    return reply as Promise<Reply>
  },

  /** Answers the host's requests of that name, the latest handler alone. Gives the way to stop. */
  registerMethod<Params>(
    method: string,
    handler: (params: Params) => unknown,
    { replies = false } = {},
  ): Stop {
    if (handlers.has(method)) {
      const line = `JsBridgeUtil rpcMethodMap aleardy has ${method}, will overwrite.`
      writeLog(line, { level: 'WARN', module: 'JsBridge', caller: 'registerMethod' })
    }
    const entry = { handler, replies }
    handlers.set(method, entry)
    return () => void (handlers.get(method) === entry && handlers.delete(method))
  },

  /** Hears the host's requests of that name, beside others. Gives the way to stop. */
  registerMethodMap<Params>(method: string, listener: (params: Params) => unknown): Stop {
    const all = listeners.get(method) ?? new Set()
    listeners.set(method, all.add(listener))
    return () => void all.delete(listener)
  },

  sendMessageToBackend: (message: BackendWsMessage) => post('webToNativeWsBridge', message),
}

/** What the host doesn't take is dropped. */
function post(channel: 'webToNativeRpcBridge' | 'webToNativeWsBridge', message: object) {
  try {
    host?.[channel]?.(JSON.stringify(message))
  } catch {
    // the host's own failure
  }
}

async function answer({ id, method, params }: BridgeMessage) {
  const reply = { id, method, request: false }
  const entry = handlers.get(method)
  if (entry) {
    const result = await entry.handler(params as never)
    if (entry.replies) post('webToNativeRpcBridge', { ...reply, params: result })
  } else {
    post('webToNativeRpcBridge', { ...reply, params: { message: 'method not found' } })
  }
  for (const listener of listeners.get(method) ?? []) listener(params as never)
}

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'JsBridge', caller: 'take' })

/** A message that can't be read or used harms neither the host nor the messages after it. */
function take<Message>(text: string | Message, use: (message: Message) => void) {
  try {
    use(typeof text === 'string' ? JSON.parse(text) : text)
  } catch (error) {
    log(`JsBridgeUtil JSON valid error: ${error}`)
  }
}

function hear(message: BridgeMessage) {
  const { request, id, method, params } = message
  if (!request) return replies.answer(id, params)
  answer(message).catch((error) => log(`${method} failed: ${error}`))
}

if (host) {
  host.nativeToWebRpcBridge = (text) => take(text, hear)
  host.nativeToWebRtdeBridge = (text) => take(text, incoming.topic)
  host.nativeToWebWsBridge = (message) => take(message, incoming.backend)
}
