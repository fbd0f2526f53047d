import { watch } from 'vue'
import { inTime, pause } from '@/shared/waiting/pause'
import { partsToKeep, state, tables, takeOver } from './index'

// A tablet that is short of memory ends the page without a word, and loads it anew. So what that load needs is kept
// while the page works: in a database, as the tab's storage is too small for a long program, and slow.

const AFTER = 500 // ms
const MOST = 3000 // ms that the start of the page waits for it
const OLD = 7 * 24 * 3600 * 1000 // ms; by then nobody comes back to a tab that was closed
/** Where the tab notes which record is its own. */
const NOTE = 'keptAs'

const openDatabase = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('kept', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('tabs')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function inTabs<Result>(act: (tabs: IDBObjectStore) => IDBRequest<Result>) {
  const database = await openDatabase()
  try {
    const transaction = database.transaction('tabs', 'readwrite')
    const request = act(transaction.objectStore('tabs'))
    await new Promise((resolve, reject) => {
      transaction.oncomplete = resolve
      transaction.onabort = () => reject(transaction.error)
    })
    return request.result
  } finally {
    database.close()
  }
}

type Held = Record<string, unknown>

/** What is reported again and again comes anew with the next connection. */
const lastingKeys = (module: string) =>
  Object.keys(tables[module]).filter((name) => !('isLive' in tables[module][name]))
const LASTING = new Set(['ipConnect', 'data'].flatMap(lastingKeys))
const lasting = (held: Held) =>
  Object.fromEntries(
    Object.keys(held)
      .filter((name) => LASTING.has(name))
      .map((name) => [name, held[name]]),
  )

/** The database takes no proxies, which some value may hold. */
const plain = (held: Held): Held => JSON.parse(JSON.stringify(held))

/** Nothing of a program counts without its nodes: an empty one would be saved. */
const withoutProgram = (data: Held) =>
  plain({
    ...data,
    cacheMain: undefined,
    cacheNodes: undefined,
    cacheCurrentNode: undefined,
    documentThings: undefined,
    unconfirmedWork: undefined,
    isTempProgram: undefined,
  })

async function keep(name: string) {
  sessionStorage.removeItem('store') // of a page that was not left after all
  const parts = partsToKeep()
  if (!parts) return inTabs((tabs) => tabs.delete(name)).catch(() => {})
  const ipConnect = plain(lasting(parts.ipConnect))
  const data = lasting(parts.data)
  // The device may have no room for a long program: the rest is kept all the same.
  for (const shape of [(all: Held) => all, plain, withoutProgram]) {
    try {
      return void (await inTabs((tabs) => tabs.put({ ipConnect, data: shape(data) }, name)))
    } catch {
      // the next one is easier to keep
    }
  }
}

/** Puts back what the tab had when its page was ended. */
export async function restoreKept() {
  const name = sessionStorage.getItem(NOTE)
  if (!name) return
  const record = inTabs((tabs) => tabs.get(name)).catch(() => {})
  const kept = (await inTime(MOST, record.then(Boolean))) && (await record)
  if (kept) takeOver(kept)
}

/** From now on all that `partsToKeep` names is kept, half a second after each change. */
export function keepStore() {
  const name = sessionStorage.getItem(NOTE) ?? `${Date.now()} ${Math.random()}`
  inTabs((tabs) => tabs.delete(IDBKeyRange.upperBound(String(Date.now() - OLD)))).catch(() => {})
  watch(
    () => !!partsToKeep(),
    (isNeeded) => (isNeeded ? sessionStorage.setItem(NOTE, name) : sessionStorage.removeItem(NOTE)),
    { immediate: true, flush: 'sync' },
  )

  let isDue = false
  let kept = Promise.resolve()
  async function keepSoon() {
    if (isDue) return
    isDue = true
    await pause(AFTER)
    isDue = false
    kept = kept.then(() => keep(name))
  }
  watch(() => [lasting(state.ipConnect), lasting(state.data)], keepSoon, { immediate: true })
}
