import { watch } from 'vue'
import { inTime, pause } from '@/shared/waiting/pause'
import { programDocument } from './data/program'
import { partsToKeep, reset, state, tables, takeOver } from './index'
import { joiner, nodeRecord, takeApart } from './node-records'
import { changeRecords, deleteRecordsBefore, readRecords, type Name } from './records'

// A tablet that is short of memory ends the page without a word, and loads it anew. So what that load needs is kept
// while the page works: in a database, as the tab's storage is too small for a long program, and slow. A page that is
// left in good order puts all into that storage as it is then, but for what is too long and in the database.

const AFTER = 500 // ms
const MOST = 15_000 // ms that the start of the page waits for it
const ANSWER = 200 // ms that another page has to say that it is open
const DAY = 24 * 3600 * 1000 // ms
const OLD = 7 * DAY // by then nobody comes back to a tab that was closed
/** Where the tab notes which records are those of its page. */
const NOTE = 'keptAs'

interface Entry {
  module: string
  key: string
  value: unknown
}

/** What is reported again and again comes anew with the next connection. */
const entriesOf = (parts: object) =>
  Object.entries(parts).flatMap(([module, held]: [string, Record<string, unknown>]) =>
    Object.keys(held)
      .filter((key) => !('isLive' in tables[module][key]))
      .map((key): Entry => ({ module, key, value: held[key] })),
  )

/**
 * What the database has of this page, or still of the one before: by the names of its records, what these were made of.
 */
let kept = { tab: '', sources: new Map<Name, unknown>() }

/** Only what has changed: a long program takes its time. */
async function write(tab: string, entries: Entry[]) {
  const before: typeof kept.sources = kept.tab === tab ? kept.sources : new Map()
  const sources = new Map<Name, unknown>()
  const records = new Map<Name, Entry>()
  for (const { module, key, value } of entries) {
    sources.set(key, value)
    records.set(key, { module, key, value: takeApart(key, value, sources) })
  }
  const gone = [...before.keys()].filter((name) => !sources.has(name))
  const changed = [...sources].filter(([name, source]) => before.get(name) !== source)
  for (const [name] of changed) before.set(name, NaN) // until that is done it may be either, which equals nothing
  await changeRecords(
    tab,
    gone,
    changed,
    ([name, source]) => records.get(name) ?? nodeRecord(source),
  )
  kept = { tab, sources }
}

/** The database has not answered in time: what it has of the page before is still to come back. */
let isUnread = false

/** Each page has records of its own: who duplicates a tab duplicates its note, too. */
let page = { bornAt: -Infinity, id: '' }

const OF_DOCUMENT = Object.keys(programDocument) as (keyof typeof programDocument)[]

async function keep() {
  sessionStorage.removeItem('store') // of a page that was not left after all
  const entries = entriesOf(partsToKeep() ?? {})
  if (Date.now() - page.bornAt > DAY) {
    // Long before they count as old, all is written anew.
    const bornAt = Date.now()
    page = { bornAt, id: `${bornAt} ${Math.random()}` }
  }
  const { id } = page
  // The device may have no room for a long program: the rest is kept all the same.
  await write(id, entries)
    .catch(() =>
      write(
        id,
        entries.filter(({ key }) => !(key in programDocument)),
      ),
    )
    // Until then the records of the page before are the ones to come back to.
    .then(() => partsToKeep() && noteRecords(id))
    .catch(() => partsToKeep() && noteRecords()) // nothing old may come back
}

function noteRecords(id?: string) {
  isUnread = false
  if (id) sessionStorage.setItem(NOTE, id)
  else sessionStorage.removeItem(NOTE)
}

/** What the tab's storage holds of a page that was left. The rest of its document is among the records of `tab`. */
interface Left {
  tab?: string | null
  rest?: string[]
}

/** For a page that is left in good order. */
export function saveStore() {
  const parts = partsToKeep()
  if (!parts) return
  const { data } = parts
  const unchanged = OF_DOCUMENT.filter((key) => kept.sources.get(key) === data[key])
  // A saved document is in the box, too. An unsaved one that is too long even so comes back as the database has it.
  const isUnsaved = data.isTempProgram || data.unconfirmedWork
  for (const rest of isUnsaved ? [[], unchanged, OF_DOCUMENT] : [[], OF_DOCUMENT]) {
    const left: Left = isUnsaved && rest.length ? { tab: kept.tab, rest } : {}
    const without = Object.fromEntries(rest.map((key) => [key, undefined]))
    try {
      const text = JSON.stringify({ ...parts, data: { ...data, ...without }, ...left })
      return sessionStorage.setItem('store', text)
    } catch {
      // It doesn't fit.
    }
  }
}

/** Who duplicates a tab duplicates its storage: the page whose records are noted there may be open and at work. */
async function isOpen(tab: string) {
  const others = new BroadcastChannel(NOTE)
  const answer = new Promise<true>((resolve) => {
    others.onmessage = ({ data }) => data === `${tab} is open` && resolve(true)
  })
  others.postMessage(tab)
  const isAnswered = await inTime(ANSWER, answer)
  others.close()
  return isAnswered
}

function answerOthers() {
  const others = new BroadcastChannel(NOTE)
  others.onmessage = ({ data }) => data === page.id && others.postMessage(`${data} is open`)
}

/** Puts back what the tab had when its page was left or ended. */
export async function restoreStore() {
  const store = sessionStorage.getItem('store')
  const { tab, rest, ...parts }: Left = store
    ? JSON.parse(store)
    : { tab: sessionStorage.getItem(NOTE) }
  takeOver(parts)
  if (tab && (store || !(await isOpen(tab)))) await restoreRecords(tab, rest)
  sessionStorage.removeItem('store') // only now: a page that is loaded anew meanwhile starts from it, too
}

async function restoreRecords(tab: string, rest = [] as string[], isAll = !rest.length) {
  const records = await inTime(
    MOST,
    readRecords(tab).catch(() => new Map<Name, unknown>()),
  )
  isUnread = !records
  const sources = new Map<Name, unknown>()
  const join = joiner(records ?? new Map())
  const damaged: Name[] = []
  for (const [name, record] of records ?? []) {
    if (typeof name === 'number') continue // a node
    try {
      const { module, key, value } = record as Entry
      const whole = join(key, value)
      if (isAll || rest.includes(key)) takeOver({ [module]: { [key]: whole } })
      sources.set(key, whole)
    } catch {
      damaged.push(name)
    }
  }
  kept = { tab, sources }
  const isWhole =
    rest.every((key) => sources.has(key)) && !damaged.some((name) => name in programDocument)
  if (!isWhole) for (const key of OF_DOCUMENT) reset(`data/${key}`)
}

/** From now on all that `partsToKeep` names is kept, half a second after each change. */
export function keepStore() {
  answerOthers()
  deleteRecordsBefore(String(Date.now() - OLD)).catch(() => {})
  watch(
    () => !!partsToKeep(),
    (isNeeded) => isNeeded || isUnread || sessionStorage.removeItem(NOTE),
    { immediate: true, flush: 'sync' },
  )

  let isDue = false
  let last = Promise.resolve()
  async function keepSoon() {
    if (isDue) return
    isDue = true
    await pause(AFTER)
    isDue = false
    last = last.then(keep)
  }
  const { ipConnect, data } = state
  watch(() => entriesOf({ ipConnect, data }), keepSoon, { immediate: true })
}
