/*
 * Streams box state and program events to the clients of one WebSocket port. Each connection keeps
 * a map from topic to a stop function: a request fills or replaces entries, and closing the socket
 * runs what is left. Sampled topics of one request share a timer, while program events go out as
 * they happen. A collision or script error stays marked as unheard in `box.reports` until the
 * client's pong proves that it arrived, so a dead link can't swallow it.
 */
import { clamp } from '@/shared/formats/numbers'
import { PORTS } from '@/shared/wire/ports'
import type { ControllerMessage } from '@/shared/wire/messages'
import type { ProgramEvents, TopicDelivery, TopicRequest } from '@/shared/wire/topics'
import type { Box } from '../box'
import { attempt } from '../timers'
import { openSockets, whenArrived } from './sockets'

const SHORTEST_PERIOD = 20 // ms
const LONGEST_PERIOD = 3_600_000

type Stop = () => void

/** The port that streams topics, each at the period its client asked for, and the program's events. */
export function openTopics(box: Box) {
  // An interval that is missing or no number becomes 0 and is raised to the shortest period: 5
  // gives 20 ms, and so does "abc".
  const every = (interval: number, action: () => void) =>
    box.timers.every(clamp(Number(interval) || 0, SHORTEST_PERIOD, LONGEST_PERIOD), action)

  /** What is asked for together is sampled together: timers of their own would drift apart. */
  function sharedPeriod(interval: number) {
    // The timer starts with the first action and stops with the last. `delete` is false for an
    // action already gone, so calling its stop again does nothing.
    const actions = new Set<() => void>()
    let stop: Stop
    return (action: () => void): Stop => {
      if (!actions.size) stop = every(interval, () => actions.forEach(attempt))
      actions.add(action)
      return () => void (actions.delete(action) && !actions.size && stop())
    }
  }

  return openSockets(box.options.address, PORTS.topics, (socket) => {
    const streams = new Map<TopicDelivery['topic'], Stop>()
    const send = (topic: TopicDelivery['topic'], params: unknown) =>
      socket.send(JSON.stringify({ topic, params } satisfies TopicDelivery))

    /** Delivers each message once, with those that came in the same period. */
    const streamMessages = (interval: number) => {
      // A newcomer first gets the present states and the open question. An unheard collision is
      // added just while the arm is still in its protective stop.
      const { question, states, unheardCollision } = box.reports
      const collision = box.arm.power.safety === 'ProtectiveStop' ? unheardCollision : undefined
      const waiting = [...states.values(), question, collision].filter(
        (message) => message !== undefined,
      )
      const hear = (message: ControllerMessage) => void waiting.push(message)
      box.reports.on('message', hear)
      const stop = every(interval, () => {
        if (!waiting.length) return
        // Looked up before `splice` empties the list, or `isTold` would always be false.
        const { unheardCollision: news } = box.reports
        const isTold = !!news && waiting.includes(news)
        send('message', waiting.splice(0))
        if (!isTold) return
        whenArrived(socket, () => {
          // Another collision may have come before the pong. The comparison keeps that one
          // unheard.
          if (box.reports.unheardCollision === news) box.reports.unheardCollision = undefined
        })
      })
      return () => {
        stop()
        box.reports.off('message', hear)
      }
    }
    const streamEvents = (name: keyof ProgramEvents) => {
      const isError = name === 'ProgramScriptErrorTopic'
      const hear = (params: unknown) => {
        send(name, params)
        if (!isError) return
        whenArrived(socket, () => {
          if (box.reports.unheardError === params) box.reports.unheardError = undefined
        })
      }
      // An error that nobody has heard is replayed to the new subscriber at once, by the same path
      // as a fresh one.
      if (isError && box.reports.unheardError) hear(box.reports.unheardError)
      box.reports.on(name, hear)
      return () => void box.reports.off(name, hear)
    }
    const start = (topic: TopicDelivery['topic'], begin: () => Stop) => {
      // The former stream must end first. Its stop function would be overwritten otherwise, and
      // its timer would run on.
      end(topic)
      streams.set(topic, begin())
    }
    const end = (topic: TopicDelivery['topic']) => {
      streams.get(topic)?.()
      streams.delete(topic)
    }

    socket.on('close', () => [...streams.keys()].forEach(end))
    const answer = async (text: string) => {
      const request: TopicRequest = JSON.parse(text)
      if (request.type === 'events') {
        return request.names.forEach((name) => start(name, () => streamEvents(name)))
      }
      if (request.type === 'unsubscribe') return request.topics.forEach(end)
      const { interval, topics } = request
      const inStep = sharedPeriod(interval)
      for (const topic of topics) {
        // Messages are queued rather than sampled, so they have a timer of their own. Unknown
        // topics are passed over, and `hasOwn` keeps inherited names such as "constructor" from
        // being called.
        if (topic === 'message') start(topic, () => streamMessages(interval))
        else if (Object.hasOwn(box.topics, topic)) {
          start(topic, () => inStep(() => send(topic, box.topics[topic]!())))
        }
      }
    }
    // `answer` is async, so text that is no JSON rejects instead of throwing, and the socket is
    // closed.
    socket.on('message', (text) => answer(String(text)).catch(() => socket.close()))
  })
}
