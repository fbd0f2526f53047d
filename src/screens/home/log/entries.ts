/*
 * Provides the log as a Feed over one of three sources, chosen by what the backend can do: paging
 * by id, paging by time, or the whole list at once. `log` holds the current feed and is replaced
 * when the source or the backend changes, so users must read log.value anew. The chosen levels
 * narrow both the requests and the entries already loaded.
 */
import { shallowRef, watch } from 'vue'
import { Feed, type FeedSource } from '@/kit/feed/feed'
import { $service } from '@/link/api/service'
import { compareCells } from '@/shared/formats/compare'
import { logApi } from '@/shared/paths'
import type { Identifier } from '@/shared/wire/identifier'
import type { BackendLogEntry } from '@/shared/wire/log'
import { state } from '@/store'
import { has } from '@/store/has'

type Source = FeedSource<BackendLogEntry>
export type Level = BackendLogEntry['level']

export const LEVELS: readonly Level[] = ['INFO', 'WARNING', 'ERROR']
export const levels = shallowRef(LEVELS)
/**
 * With all three levels chosen the parameter is left out; with ERROR alone it is { levels: 'ERROR'
 * }.
 */
const wanted = () => (levels.value.length < LEVELS.length ? { levels: levels.value.join() } : {})

/**
 * Entries without an id are told apart by their times, message and arguments together, and time
 * stamps settle the order where ids don't.
 */
const entries: Pick<Source, 'keyOf' | 'compare'> = {
  keyOf: ({ id, timestamp, controlTimestamp, msg, args }) =>
    id ?? [timestamp, controlTimestamp, msg, args].join(),
  compare: (a, b) => compareCells(a.id, b.id) || a.timestamp - b.timestamp,
}
const recent: Source['recent'] = (limit, signal) =>
  $service(logApi.recentLog, 'get', { limit, ...wanted() }, { signal })

/** Exact with any count of digits. */
const idBefore = (id?: Identifier) => (/^\d+$/.test(String(id)) ? String(BigInt(id!) - 1n) : id)

const byId: Source = {
  ...entries,
  recent,
  next: ({ id }, limit, signal) =>
    $service(logApi.nextLogById, 'get', { limit, id, ...wanted() }, { signal }),
  past: ({ id }, limit, signal) =>
    $service(logApi.prveLogById, 'get', { limit, id, ...wanted() }, { signal }),
  // Makes a position that the entry itself comes after: id 100 becomes 99, and an id that isn't
  // all digits stays as it is.
  justBefore: (entry) => ({ ...entry, id: idBefore(entry.id) }),
}

const byTime: Source = {
  ...entries,
  recent,
  next: ({ timestamp, controlTimestamp }, limit, signal) =>
    $service(
      logApi.nextLog,
      'get',
      { limit, timestamp, controlTimestamp, ...wanted() },
      { signal },
    ),
  past: ({ timestamp, controlTimestamp }, limit, signal) =>
    $service(
      logApi.prveLog,
      'get',
      { limit, timestamp, controlTimestamp, ...wanted() },
      { signal },
    ),
  // Of a time between two entries the controller's clock knows nothing.
  justBefore: (entry) => ({
    ...entry,
    timestamp: entry.timestamp - 1,
    controlTimestamp: undefined!,
  }),
}

const whole: Source = {
  ...entries,
  // This request has no limit and names its levels even when all are chosen.
  recent: (_limit, signal) =>
    $service(logApi.getLogList, 'get', { logLevels: levels.value.join() }, { signal }),
}

/**
 * Ids come first, as a time stamp may be shared by several entries.
 */
const source = () => (has.logPagesById ? byId : has.logPages ? byTime : whole)

export const log = shallowRef(new Feed(source()))
// Another box has another log, and so may have a backend that was started anew.
watch(
  () => [source(), state.ipConnect.backendIP, state.ipConnect.backendServerId],
  () => (log.value = new Feed(source())),
)

export function toggleLevel(level: Level) {
  // Flips one level and keeps the order of LEVELS: without WARNING, all three become INFO and
  // ERROR.
  levels.value = LEVELS.filter((each) => levels.value.includes(each) !== (each === level))
  // The levels must be set before this, since the test passed here reads them.
  return log.value.sift((entry) => levels.value.includes(entry.level))
}
