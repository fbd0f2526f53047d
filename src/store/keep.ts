import { watch } from 'vue'
import { inTime, pause } from '@/shared/waiting/pause'
import { partsToKeep, state, tables, takeOver } from './index'

// A tablet that is short of memory ends the page without a word, and loads it anew. So what that load needs is kept
// while the page works: in a database, as the tab's storage is too small for a long program, and slow.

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

/** By their keys, which no two modules share. */
let kept = new Map<string, Entry>()

/** Only what has changed: a long program takes its time. */
async function write(tab: string, entries: Entry[]) {
  const now = new Map(entries.map((entry) => [entry.key, entry]))
  await inTabs((tabs) => {
    if (!kept.size) tabs.delete(allOf(tab))
    for (const key of kept.keys()) if (!now.has(key)) tabs.delete([tab, key])
    for (const entry of entries)
      if (!kept.has(entry.key) || kept.get(entry.key)!.value !== entry.value) put(tabs, tab, entry)
  })
  kept = now
}

/** Each page has records of its own: who duplicates a tab duplicates its note, too. */
let page = { bornAt: -Infinity, id: '' }

/** None of them is of use without the nodes: an empty program would be saved. */
const OF_PROGRAM = ['cacheMain', 'cacheNodes', 'documentThings', 'unconfirmedWork', 'isTempProgram']

async function keep() {
  sessionStorage.removeItem('store') // of a page that was not left after all
  const entries = entriesOf(partsToKeep() ?? {})
  if (Date.now() - page.bornAt > DAY) {
    // Long before they count as old, all is written anew.
    const bornAt = Date.now()
    page = { bornAt, id: `${bornAt} ${Math.random()}` }
    kept = new Map()
  }
  const { id } = page
  // The device may have no room for a long program: the rest is kept all the same.
  await write(id, entries)
    .catch(() =>
      write(
        id,
        entries.filter(({ key }) => !OF_PROGRAM.includes(key)),
      ),
    )
    // Until then the records of the page before are the ones to come back to.
    .then(() => partsToKeep() && sessionStorage.setItem(NOTE, id))
    .catch(() => {})
}

/** Puts back what the tab had when its page was ended. */
export async function restoreKept() {
  const tab = sessionStorage.getItem(NOTE)
  if (!tab) return
  const read = inTabs((tabs) => tabs.getAll(allOf(tab))).then(
    ({ result }): Entry[] => result,
    () => [],
  )
  const entries = (await inTime(MOST, read)) ?? []
  for (const { module, key, value } of entries) takeOver({ [module]: { [key]: value } })
}

/** From now on all that `partsToKeep` names is kept, half a second after each change. */
export function keepStore() {
  const old = IDBKeyRange.upperBound([String(Date.now() - OLD)])
  inTabs((tabs) => void tabs.delete(old)).catch(() => {})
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
