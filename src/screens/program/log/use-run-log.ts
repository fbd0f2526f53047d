import { computed, watch } from 'vue'
import { Feed } from '@/kit/feed/feed'
import { useScope } from '@/kit/scope'
import { useThrottled } from '@/kit/throttled'
import { $service } from '@/link/api/service'
import { editor } from '@/program/editor'
import { programTreeApi, programMiscApi } from '@/shared/paths'
import { compareCells } from '@/shared/formats/compare'
import type { RunLogEntry } from '@/shared/wire/run-log'
import { controllerNow } from '@/shell/services/clock'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { isConnected } from '../visit'
import { displayTimes } from './entries'

const byId = {
  keyOf: ({ id }: RunLogEntry) => id,
  compare: (a: RunLogEntry, b: RunLogEntry) => compareCells(a.id, b.id),
}

/** The box keeps the log of a tree. It is asked only while the log is in sight. */
function useLogOfBox(isShown: () => boolean) {
  const feed = computed(() => {
    void editor().opened // another program has another log
    return new Feed<RunLogEntry>(
      {
        ...byId,
        recent: (limit, signal) =>
          $service(programTreeApi.recentProgramRunLog, 'get', { limit }, { signal }),
        next: ({ id }, limit, signal) =>
          $service(programTreeApi.queryProgramRunLogNext, 'get', { id, limit }, { signal }),
        past: ({ id }, limit, signal) =>
          $service(programTreeApi.queryProgramRunLogPast, 'get', { id, limit }, { signal }),
      },
      { page: 50, most: 300 },
    )
  })

  // What has brought news is followed by one more look, so the end of a run is never missed.
  const news = () =>
    isShown() && [feed.value.rows.value.at(-1), state.data.runStatusNow, editor().reported]
  useThrottled(news, 500, async () => {
    if (!isShown() || !isConnected()) return
    const log = feed.value
    await (log.rows.value.length ? log.advance() : log.restart(100)).catch(() => {}) // it has told why
  })
  return feed
}

const MOST = 1000
const DROPPED = 100

/** The log of a document is read at each visit; from then on the page notes what it sees. */
function useLogOfPage() {
  let entries: RunLogEntry[] = []
  let count = 0
  const feed = new Feed({ ...byId, recent: async () => entries })
  const displayTime = displayTimes()

  function show(list: RunLogEntry[]) {
    entries = list.length > MOST ? list.slice(DROPPED - MOST - 1) : list
    void feed.advance()
  }

  function note(lineNumber: number, title: string) {
    const timeStamp = controllerNow().getTime()
    const variables = [...state.data.cacheVariableList]
    show([
      ...entries,
      { id: ++count, lineNumber, title, timeStamp, displayTime: displayTime(timeStamp), variables },
    ])
  }

  useScope().own(() => {
    const visit = new AbortController()
    const { signal } = visit

    async function read() {
      show([])
      if (!has.runLog) return
      const logged = await $service(programMiscApi.backtraceLog, 'post', undefined, { signal })
      show((logged ?? []).map((entry) => ({ ...entry, id: ++count })))
    }

    const stops = [
      watch([isConnected, () => editor().opened], () => isConnected() && read(), {
        immediate: true,
      }),
      watch(
        () => state.data.runStatusNow,
        (status) => note(-1, t(`backtraceInfo.${status}`)),
      ),
      watch(
        () => editor().marks.running,
        (now, before) => {
          for (const id of now) {
            const node = before.has(id) ? undefined : editor().node(id)
            if (node) note(node.line, node.title)
          }
        },
      ),
    ]
    return () => {
      visit.abort()
      for (const stop of stops) stop()
    }
  })
  return computed(() => feed)
}

/** What has run, node by node. Call it in `setup` of a component that serves one editor. */
export const useRunLog = (isShown: () => boolean) =>
  editor().traits.side === 'document' ? useLogOfPage() : useLogOfBox(isShown)
