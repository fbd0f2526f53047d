/*
 * Streams live values of the arm and the program to socket clients. Each subscribe message starts
 * an interval of its own, and every tick reads the topics it named afresh through `values` and
 * sends one message per topic. A second subscribe adds to the first; a connection's intervals run
 * until its socket closes.
 */
import { PORTS } from '../src/shared/wire/ports'
import type { TopicDelivery, TopicRequest, Topics } from '../src/shared/wire/topics'
import type { Box } from './box'
import { openSockets } from './sockets'

type Sources = { [Name in keyof Topics]?: () => Topics[Name] }

/** What each topic tells now. */
const sources = ({ arm, program }: Box): Sources => ({
  actual_q: () => arm.joints,
  runtime_state: () => program.state,
  line_number: () => program.line,
  target_speed_fraction: () => arm.speedFraction,
})

/** The port that streams topics, each client's at the period it asked for. */
export function openTopics(box: Box) {
  const values = sources(box)
  return openSockets(box.options.address, PORTS.topics, (socket) => {
    const timers: NodeJS.Timeout[] = []
    socket.on('close', () => timers.forEach(clearInterval))
    socket.on('message', (text) => {
      const request: TopicRequest = JSON.parse(String(text))
      if (request.type !== 'subscribe') return
      const deliver = () => {
        for (const topic of request.topics) {
          // A topic without a source here still goes out, but without `params`, since JSON drops
          // undefined.
          const delivery: TopicDelivery = { topic, params: values[topic]?.() }
          socket.send(JSON.stringify(delivery))
        }
      }
      timers.push(setInterval(deliver, request.interval))
    })
  })
}
