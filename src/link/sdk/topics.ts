import { incoming, JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { EIP_TOPICS } from '@/shared/wire/ethernet-ip'
import type { TopicDelivery, TopicName, TopicRequest } from '@/shared/wire/topics'
import { IO_TOPICS } from '@/store/data/io'
import { isHostLinked } from '@/store/web-config'
import { sdkCarrier } from '../carriers'
import { noteHeard, noteStreaming, whileHeard } from './heard'
import { readTopic, type Heard } from './shapes'

type Listener = (value: never) => void

/** What the controller says here it doesn't repeat, such as another operating mode. */
const TOLD_ONCE = 'message'
const EVENTS = ['ProgramScriptVariableChangeTopic', 'ProgramScriptErrorTopic'] as const

/** Topics of one period come one by one, and each would be drawn in a frame of its own: they are heard together. */
const GATHERED = new Set<string>([...IO_TOPICS, ...Object.keys(EIP_TOPICS)])
const GATHERING = 20 // ms

const gathered: TopicDelivery[] = []
interface Entry {
  interval: number
  all: Set<Listener>
  /** When the last ones came. */
  arrivals: number[]
}
const listeners = new Map<string, Entry>()
const subscribed = new Map<string, number>() // and the interval of each
let arm: number | undefined // without one nothing is subscribed
let isHidden = false
let isDue = false
let hasEvents = false

/**
 * Hears a topic of the chosen arm, or an event of the running program, and gives the way to stop. In a
 * component: `scope.own(() => listen('joint_torque', show))`. All listeners of a topic share one subscription,
 * at the interval (ms) of the first.
 */
export function listen<Name extends keyof Heard>(
  name: Name,
  listener: (value: Heard[Name]) => void,
  interval = 100,
) {
  const own: Listener = (value) => listener(value)
  const entry = listeners.get(name) ?? { interval, all: new Set(), arrivals: [] }
  listeners.set(name, entry)
  entry.all.add(own)
  renewSoon()
  return () => {
    entry.all.delete(own)
    if (!entry.all.size && listeners.get(name) === entry) listeners.delete(name)
    renewSoon()
  }
}

const PACE = 4 // deliveries
const FEWEST = 3 // that tell a pace, right after the first listener has come

/**
 * Whether the last value is so now, but for its way here. What a gap has held back comes faster than it was sent, and
 * the oldest first.
 */
export function isInTime(name: keyof Heard) {
  const { interval, arrivals } = listeners.get(name) ?? { interval: 0, arrivals: [] }
  const intervals = (performance.now() - arrivals[0]) / interval
  const count = arrivals.length
  return count >= FEWEST && intervals >= count - 2 && intervals < count + 1
}

/** The next value that is in time. Nothing when none comes. */
export function nextInTime<Name extends keyof Heard>(name: Name, interval?: number) {
  let stop = () => {}
  const next = new Promise<Heard[Name]>((tell) => {
    stop = listen(name, (value) => isInTime(name) && tell(value), interval)
  })
  return whileHeard(next).finally(stop)
}

/** From now on the topics come from this arm. To be called after each `connectSdk`, and when the arm changes. */
export function listenToArm(index: number) {
  unsubscribe([...subscribed.keys()])
  dropUnheard()
  arm = index
  hasEvents = false
  renew()
}

/** The link is gone, and what was subscribed on it. The listeners stay for the next one. */
export function forgetTopics() {
  subscribed.clear()
  dropUnheard()
  arm = undefined
}

/** What has arrived, but wasn't told yet, is no longer true. */
export function dropUnheard() {
  gathered.length = 0
}

/** What was added and given up in one turn travels together. */
function renewSoon() {
  if (isDue) return
  isDue = true
  queueMicrotask(renew)
}

function renew() {
  isDue = false
  if (arm === undefined) return
  askForEvents()
  const isResting = isHidden && !isHostLinked() // a host that holds the links cares for them itself
  const wanted = new Map([...listeners].filter(([name]) => !isResting || name === TOLD_ONCE))
  unsubscribe(
    [...subscribed.keys()].filter((name) => wanted.get(name)?.interval !== subscribed.get(name)),
  )

  const added = new Map<number, TopicName[]>()
  for (const [name, { interval }] of wanted) {
    if (subscribed.has(name) || EVENTS.some((event) => event === name)) continue
    subscribed.set(name, interval)
    added.set(interval, [...(added.get(interval) ?? []), name as TopicName])
  }
  for (const [interval, topics] of added) {
    void send({ type: 'subscribe', robotIndex: arm, topics, interval })
  }
}

/** Not before somebody listens: an error that nobody has heard yet comes at once, and only once. */
function askForEvents() {
  if (hasEvents || !EVENTS.some((name) => listeners.has(name))) return
  hasEvents = true
  void send({ type: 'events', names: [...EVENTS] })
}

function unsubscribe(names: string[]) {
  if (!names.length || arm === undefined) return
  for (const name of names) subscribed.delete(name)
  void send({ type: 'unsubscribe', robotIndex: arm, topics: names as TopicName[] })
}

const send = (request: TopicRequest) =>
  sdkCarrier()
    .stream(request)
    .catch((error) => {
      const line = `${request.type} failed: ${error}`
      writeLog(line, { level: 'WARN', module: 'SDK', caller: 'topics' })
    })

incoming.topic = (delivery) => {
  noteHeard()
  if (!isHidden) noteStreaming(true)
  const arrivals = listeners.get(delivery.topic)?.arrivals
  if (arrivals && arrivals.push(performance.now()) > PACE + 1) arrivals.shift()
  if (!GATHERED.has(delivery.topic)) return tell(delivery)
  if (!gathered.length) setTimeout(() => gathered.splice(0).forEach(tell), GATHERING)
  gathered.push(delivery)
}

function tell({ topic, params }: TopicDelivery) {
  const all = listeners.get(topic)?.all
  const value = all && readTopic(topic, params)
  if (!all || value === undefined) return
  for (const listener of all) {
    try {
      listener(value as never)
    } catch (error) {
      reportError(error) // the others hear it all the same
    }
  }
}

// While the host hides the page, no values need to be streamed.
JsBridge.registerMethodMap<{ state: string }>('webActivityState', ({ state }) => {
  if (state === 'STOPPED' || state === 'RESUMED') {
    isHidden = state === 'STOPPED'
    if (isHidden) noteStreaming(false)
    renew()
  } else {
    const line = `app visibility change, is other state, webActivityState state: ${state}`
    writeLog(line, { level: 'WARN', caller: 'webActivityState' })
  }
})
