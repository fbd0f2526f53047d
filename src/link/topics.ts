/*
 * Keeps a WebSocket for topics and hands each delivery to the listeners of its topic. Listeners
 * may register before the socket is open: `subscribe` then sends nothing, and `onopen` asks for
 * all topics known by that time. The listeners outlive a socket, so a newly opened one serves them
 * too.
 */
import { PORTS } from '../shared/wire/ports'
import type { TopicDelivery, TopicName, TopicRequest, Topics } from '../shared/wire/topics'

type Listener = (value: never) => void

const listeners = new Map<string, Set<Listener>>()
let socket: WebSocket | undefined

export function openTopics(ip: string) {
  socket = new WebSocket(`ws://${ip}:${PORTS.topics}`)
  socket.onopen = () => subscribe([...listeners.keys()] as TopicName[], 100)
  socket.onmessage = ({ data }) => {
    const { topic, params }: TopicDelivery = JSON.parse(data)
    for (const listener of listeners.get(topic) ?? []) listener(params as never)
  }
}

/**
 * Hears a topic every `interval` ms, and gives the way to stop. In a component:
 * `scope.own(() => listen('actual_q', show))`.
 */
export function listen<Name extends TopicName>(
  topic: Name,
  listener: (value: Topics[Name]) => void,
  interval = 100,
) {
  const all = listeners.get(topic) ?? new Set()
  if (!listeners.has(topic)) subscribe([topic], interval)
  listeners.set(topic, all.add(listener))
  // The set stays in the map even when empty, so a later `listen` sends no second request.
  return () => void all.delete(listener)
}

function subscribe(topics: TopicName[], interval: number) {
  if (socket?.readyState !== WebSocket.OPEN) return
  const request: TopicRequest = { type: 'subscribe', robotIndex: 0, topics, interval }
  socket.send(JSON.stringify(request))
}
