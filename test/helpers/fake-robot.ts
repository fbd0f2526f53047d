import { incoming } from '@/host/bridge'
import type { SdkCall } from '@/shared/wire/sdk'
import type { TopicRequest, Topics } from '@/shared/wire/topics'

/** The control box's links in a test in Node: `vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))`. */
export const robot = {
  /** What each call gives, by its last name or by all of it. Nothing else gives anything. */
  answer: {} as Record<string, unknown>,
  /** The chains that have arrived: "getRobotManage().poweroff()". */
  calls: [] as string[],
  /** What is delivered, once, to whoever subscribes. */
  topics: {} as Partial<Topics>,
  serverId: 'server',
}

const text = (chain: SdkCall[]) =>
  chain.map(({ name, args }) => `${name}(${JSON.stringify(args).slice(1, -1)})`).join('.')

export const sdkCarrier = () => ({
  connect: async () => true,
  disconnect: async () => true,
  isClosed: () => false,
  ping: async () => {},
  async call(chain: SdkCall[]) {
    const call = text(chain)
    robot.calls.push(call)
    const params = call in robot.answer ? robot.answer[call] : robot.answer[chain.at(-1)!.name]
    return params instanceof Error
      ? { success: false, error: params.message }
      : { success: true, params }
  },
  async stream(request: TopicRequest) {
    if (request.type !== 'subscribe') return
    for (const topic of request.topics)
      if (topic in robot.topics) incoming.topic({ topic, params: robot.topics[topic] })
  },
})

export const backendCarrier = () => ({
  connect: async () => true,
  close: async () => {},
  isClosed: () => false,
  mayHoldUs: () => false,
  send() {},
  hasConnected: async () => true,
  getClientId: async () => 'client',
  getServerId: async () => robot.serverId,
})
