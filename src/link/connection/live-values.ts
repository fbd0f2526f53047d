import { writeLog } from '@/host/log'
import { pause } from '@/shared/waiting/pause'
import type { ProgramEvents, TopicName, Topics } from '@/shared/wire/topics'
import { dispatch, dispatchChange, forget, state } from '@/store'
import { IO_TOPICS } from '@/store/data/io'
import { has } from '@/store/has'
import { dropUnheard, listen } from '../sdk/topics'
import { WAITS } from '../waits'
import type { Connection } from './connection'
import type { StoreKey, StoreValue } from './store-key'

interface Row {
  topic: TopicName
  /** ms */
  interval: number
  store(value: never): void
  isOffered?(): boolean
}

/** A topic, its place in the store and, where the two differ, how one becomes the other. */
const row = <Name extends TopicName, Key extends StoreKey>(
  topic: Name,
  interval: number,
  key: Key,
  ...[map = (value) => value as StoreValue<Key>]: Topics[Name] extends StoreValue<Key>
    ? [map?: (value: Topics[Name]) => StoreValue<Key>]
    : [map: (value: Topics[Name]) => StoreValue<Key>]
): Row => ({
  topic,
  interval,
  store: (value: Topics[Name]) => dispatchChange(key as never, map(value) as never),
})

/** mm/s; what little the readings of a resting arm say is noise. */
const tcpSpeed = ([x, y, z]: number[]) =>
  state.data.robotStatusNow === 'Running' ? Math.round(Math.hypot(x, y, z) * 1000) : 0

/** 0 and -1 stand for full speed. 100 * 0.29 is a little less than 29. */
export const speedPercent = (fraction: number) =>
  fraction === 0 || fraction === -1 ? 100 : Math.trunc(Number((fraction * 100).toFixed(6)))

const rows: Row[] = [
  // A delivery is news each time, even if it equals the one before.
  {
    topic: 'message',
    interval: 100,
    store: (all) => dispatch('data/controlMessage', all),
  },
  row('runtime_state', 100, 'data/runStatusNow'),
  row('robot_mode', 100, 'data/robotStatusNow'),
  row('safety_mode', 100, 'data/safetyModeTypeNow'),
  row('actual_q', 100, 'data/CURRENT_JOINT_POSITIONS'),
  row('actual_TCP_pose', 100, 'data/CURRENT_TCP_POSE'),
  row('line_number', 100, 'data/runLineNumberNow'),
  row('motion_progress', 100, 'data/recPlayProgress'),
  {
    ...row('actual_payload', 100, 'data/actual_payload'),
    isOffered: () => state.data.vuroSDKVersion >= 24_000,
  },

  row('actual_TCP_speed', 300, 'data/actual_TCP_speed', tcpSpeed),
  row('target_speed_fraction', 1000, 'data/target_speed_fraction', speedPercent),

  row('joint_temperatures', 1000, 'data/joint_temperatures'),
  row('joint_mode', 1000, 'data/joint_mode'),
  row('actual_joint_voltage', 1000, 'data/actual_joint_voltage'),
  row('actual_main_voltage', 1000, 'data/actual_main_voltage'),
  row('actual_robot_voltage', 1000, 'data/actual_robot_voltage'),
  row('actual_current', 1000, 'data/robotActualCurrent'),
  row('masterboard_temperature', 1000, 'data/masterboard_temperature'),
  row('controlbox_humidity', 1000, 'data/controlbox_humidity'),
  row('actual_robot_current', 1000, 'data/actual_robot_current'),
  row('collision_level', 1000, 'data/collision_level'),
  row('is_simulation_enabled', 1000, 'data/isNormalType', (isOn) => !isOn),
]

/** ms */
export const IO_INTERVAL = 300

type IoTopic = keyof typeof state.data.ioData
const ioRows = IO_TOPICS.map((topic): Row => ({
  topic,
  interval: IO_INTERVAL,
  store: (value) => storeIo(topic, value),
  isOffered: () => topic !== 'handle_status' || has.handleStatus,
}))

function storeIo(topic: IoTopic, value: unknown) {
  const { ioData, refreshIOData } = state.data
  if (!refreshIOData && JSON.stringify(value) === JSON.stringify(ioData[topic])) return
  dispatch('data/ioData', { ...ioData, [topic]: value })
  if (refreshIOData) dispatch('data/refreshIOData', false)
}

/** Lets the arm's state into the store until the connection ends. */
export function showLiveValues(connection: Connection) {
  const stops = [...rows, ...ioRows]
    .filter(({ isOffered }) => !isOffered || isOffered())
    .map(({ topic, store, interval }) => listen(topic, store as () => void, interval))
  const stopAll = () => stops.forEach((stop) => stop())
  connection.signal.addEventListener('abort', stopAll, { once: true })

  for (const topic of ['runtime_state', 'robot_mode'] as const) logNowAndThen(connection, topic)
}

/** The link to the controller is lost, or its box was left: nothing shows as its present state. */
export function forgetLiveValues(gone: 'link' | 'box') {
  dropUnheard()
  forget(gone)
}

/** `listen` for as long as the connection lasts. */
export function listenWhileConnected<Name extends keyof (Topics & ProgramEvents)>(
  { signal }: Connection,
  name: Name,
  listener: (value: (Topics & ProgramEvents)[Name]) => void,
) {
  if (signal.aborted) return
  signal.addEventListener('abort', listen(name, listener), { once: true })
}

function logNowAndThen(connection: Connection, topic: 'runtime_state' | 'robot_mode') {
  let next = 0
  listenWhileConnected(connection, topic, (value) => {
    if (Date.now() < next) return
    next = Date.now() + 10_000
    writeLog(`${topic}: ${value}`, { module: 'SDK', caller: 'showLiveValues' })
  })
}

/** A controller that streams nothing is used all the same. */
export async function firstValues({ signal }: Connection) {
  const arrived = new AbortController()
  const stop = listen('robot_mode', () => arrived.abort())
  await pause(WAITS.answer, AbortSignal.any([signal, arrived.signal])).catch(() => {})
  stop()
  signal.throwIfAborted()
}
