import { watch } from 'vue'
import { inTime, pause } from '@/shared/waiting/pause'
import { programDocument } from './data/program'
import { partsToKeep, reset, state, tables, takeOver } from './index'

// A tablet that is short of memory ends the page without a word, and loads it anew. So what that load needs is kept
// while the page works: in a database, as the tab's storage is too small for a long program, and slow. A page that is
// left in good order puts all into that storage as it is then, but for what is too long and in the database.

const AFTER = 500 // ms
const MOST = 3000 // ms that the start of the page waits for it
const DAY = 24 * 3600 * 1000 // ms
const OLD = 7 * DAY // by then nobody comes back to a tab that was closed
/** Where the tab notes which records are those of its page. */
const NOTE = 'keptAs'

interface Entry {
  module: string
  key: string
  value: unknown
}

const openDatabase = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('kept', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('tabs')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** All that `act` asks for is done, or nothing. */
async function inTabs<Asked>(act: (tabs: IDBObjectStore) => Asked) {
  const database = await openDatabase()
  try {
    const transaction = database.transaction('tabs', 'readwrite')
    const asked = act(transaction.objectStore('tabs'))
    await new Promise((resolve, reject) => {
      transaction.oncomplete = resolve
      transaction.onabort = () => reject(transaction.error)
    })
    return asked
  } finally {
    database.close()
  }
}

const allOf = (tab: string) => IDBKeyRange.bound([tab], [tab, []])

/** What is reported again and again comes anew with the next connection. */
const entriesOf = (parts: object) =>
  Object.entries(parts).flatMap(([module, held]: [string, Record<string, unknown>]) =>
    Object.keys(held)
      .filter((key) => !('isLive' in tables[module][key]))
      .map((key): Entry => ({ module, key, value: held[key] })),
  )

function put(tabs: IDBObjectStore, tab: string, entry: Entry) {
  const place = [tab, entry.key]
  try {
    tabs.put(entry, place)
  } catch {
    tabs.put(JSON.parse(JSON.stringify(entry)), place) // it holds a proxy, which no database takes
  }
}

/** What the database has of this page, or still of the one before: by keys, which no two modules share. */
let kept = { tab: '', entries: new Map<string, Entry>() }

/** Only what has changed: a long program takes its time. */
async function write(tab: string, entries: Entry[]) {
  const before: typeof kept.entries = kept.tab === tab ? kept.entries : new Map()
  const now = new Map(entries.map((entry) => [entry.key, entry]))
  await inTabs((tabs) => {
    for (const key of before.keys()) if (!now.has(key)) tabs.delete([tab, key])
    for (const entry of entries) {
      if (before.has(entry.key) && before.get(entry.key)!.value === entry.value) continue
      put(tabs, tab, entry)
      before.set(entry.key, { ...entry, value: NaN }) // until that is done it may be either, which equals nothing
    }
  })
  kept = { tab, entries: now }
}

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
    .then(() => partsToKeep() && sessionStorage.setItem(NOTE, id))
    .catch(() => sessionStorage.removeItem(NOTE)) // nothing old may come back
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
  const unchanged = OF_DOCUMENT.filter((key) => kept.entries.get(key)?.value === data[key])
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

/** Puts back what the tab had when its page was left or ended. */
export async function restoreStore() {
  const store = sessionStorage.getItem('store')
  const { tab, rest, ...parts }: Left = store
    ? JSON.parse(store)
    : { tab: sessionStorage.getItem(NOTE) }
  takeOver(parts)
  if (tab) await restoreRecords(tab, rest)
  sessionStorage.removeItem('store') // only now: a page that is loaded anew meanwhile starts from it, too
}

async function restoreRecords(tab: string, rest?: string[]) {
  const read = inTabs((tabs) => tabs.getAll(allOf(tab))).then(
    ({ result }): Entry[] => result,
    () => [],
  )
  const entries = (await inTime(MOST, read)) ?? []
  kept = { tab, entries: new Map(entries.map((entry) => [entry.key, entry])) }
  for (const { module, key, value } of entries)
    if (!rest || rest.includes(key)) takeOver({ [module]: { [key]: value } })
  const isLacking = rest?.some((key) => !kept.entries.has(key))
  if (isLacking) for (const key of OF_DOCUMENT) reset(`data/${key}`)
}

/** From now on all that `partsToKeep` names is kept, half a second after each change. */
export function keepStore() {
  const old = [String(Date.now() - OLD)]
  inTabs((tabs) => void tabs.delete(IDBKeyRange.upperBound(old))).catch(() => {})
  watch(
    () => !!partsToKeep(),
    (isNeeded) => isNeeded || sessionStorage.removeItem(NOTE),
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
