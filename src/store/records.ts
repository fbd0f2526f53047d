// The browser's database, in which each page has records of its own: those of one `tab`, by name or number.

export type Name = string | number
type Place = [tab: string, name: Name]

const SLICE = 8 // ms that the page is busy with it at a time

const openDatabase = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('kept', 1)
    request.onupgradeneeded = () => request.result.createObjectStore('tabs')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** All that `act` asks for is done, or nothing. */
async function inTabs<Asked>(act: (tabs: IDBObjectStore) => Asked | Promise<Asked>) {
  const database = await openDatabase()
  try {
    const transaction = database.transaction('tabs', 'readwrite')
    const isDone = new Promise((resolve, reject) => {
      transaction.oncomplete = resolve
      transaction.onabort = () => reject(transaction.error)
    })
    const asked = (async () => act(transaction.objectStore('tabs')))()
    asked.catch(() => transaction.abort())
    return (await Promise.all([asked, isDone]))[0]
  } finally {
    database.close()
  }
}

function put(tabs: IDBObjectStore, record: unknown, place: Place) {
  try {
    return tabs.put(record, place)
  } catch {
    return tabs.put(JSON.parse(JSON.stringify(record)), place) // it holds a proxy, which no database takes
  }
}

/** The nodes of a program are numbered one after the other: a database takes as long over one as over all of them. */
function* rangesOf(tab: string, names: Name[]) {
  const gone = new Set(names)
  for (const first of names) {
    if (typeof first === 'number' && gone.has(first - 1)) continue // it goes with that
    let last = first
    while (typeof last === 'number' && gone.has(last + 1)) last++
    yield IDBKeyRange.bound([tab, first], [tab, last])
  }
}

/** Deletes and writes; `make` gives the record. However many they are, no tap is held up. */
export const changeRecords = <Source extends [Name, unknown]>(
  tab: string,
  gone: Name[],
  changed: Source[],
  make: (source: Source) => unknown,
) =>
  inTabs(async (tabs) => {
    function* requests() {
      for (const range of rangesOf(tab, gone)) yield tabs.delete(range)
      for (const source of changed) yield put(tabs, make(source), [tab, source[0]])
    }
    let began = performance.now()
    for (const request of requests()) {
      if (performance.now() - began < SLICE) continue
      await new Promise((resolve) => (request.onsuccess = resolve))
      began = performance.now()
    }
  })

export async function readRecords(tab: string) {
  const all = IDBKeyRange.bound([tab], [tab, []])
  const [places, records] = await inTabs((tabs) => [tabs.getAllKeys(all), tabs.getAll(all)])
  return new Map(
    (places.result as Place[]).map(([, name], index): [Name, unknown] => [
      name,
      records.result[index],
    ]),
  )
}

/** Of all tabs whose names come before this one. */
export const deleteRecordsBefore = (tab: string) =>
  inTabs((tabs) => void tabs.delete(IDBKeyRange.upperBound([tab])))
