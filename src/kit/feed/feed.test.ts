/*
 * Runs a Feed against a source in memory whose rows are numbered from 1, so the first id, the last
 * id and the count tell which rows are loaded. A case is a list of steps that load, grow the log,
 * change what is wanted or let a request fail. The source notes each question in asked, which lets
 * the last test check the order of requests. The variables are shared and set anew before each
 * test.
 */
import { beforeEach, expect, test } from 'vitest'
import { Feed, type FeedSource } from './feed'

interface Row {
  id: number
  isBad: boolean
}

/** What the source holds, and whom it was asked for. */
let log: Row[]
let asked: string[]
let wanted: (row: Row) => boolean
let fails: boolean

/**
 * The question is noted at once, but failure and rows are decided after a pause, as with a real
 * request. A test can therefore change the feed while an answer is on its way.
 */
const answer = async (question: string, rows: () => Row[]) => {
  asked.push(question)
  await Promise.resolve()
  if (fails) throw new Error('refused')
  return rows()
}
const source: FeedSource<Row> = {
  keyOf: ({ id }) => id,
  compare: (a, b) => a.id - b.id,
  recent: (limit) => answer(`recent ${limit}`, () => log.filter(wanted).slice(-limit)),
  next: ({ id }, limit) =>
    answer(`after ${id}`, () =>
      log
        .filter(wanted)
        .filter((row) => row.id > id)
        .slice(0, limit),
    ),
  past: ({ id }, limit) =>
    answer(`before ${id}`, () =>
      log
        .filter(wanted)
        .filter((row) => row.id < id)
        .slice(-limit),
    ),
  // next gives ids above the one it gets, so one less makes the source begin with the row itself.
  justBefore: (row) => ({ ...row, id: row.id - 1 }),
}

const grow = (count: number) => {
  // The length is read before the push: at length 9 the row gets id 10 and is bad, and so does
  // each tenth after it. Of 71 to 100 the filter thus drops 80, 90 and 100, which leaves 27.
  for (let i = 0; i < count; i++) log.push({ id: log.length + 1, isBad: log.length % 10 === 9 })
}
const good = ({ isBad }: Row) => !isBad
const all = () => true

beforeEach(() => {
  log = []
  asked = []
  wanted = all
  fails = false
})

type Step = (feed: Feed<Row>) => unknown
const advance: Step = (feed) => feed.advance()
const pull: Step = (feed) => feed.reachBack()
const sift =
  (belongs: (row: Row) => boolean): Step =>
  (feed) => {
    // The source has to change first, because sift asks it for rows right away.
    wanted = belongs
    return feed.sift(belongs)
  }
const failing =
  (step: Step): Step =>
  async (feed) => {
    // Stays set until the step has settled, since the source looks at it after its pause. The
    // error is swallowed so that the steps after it can show how the feed recovers.
    fails = true
    await Promise.resolve(step(feed)).catch(() => {})
    fails = false
  }

// The first row, the last one, how many there are, and whether there are older ones.
test.each<[what: string, steps: Step[], rows: [number?, number?, number?, boolean?]]>([
  ['begins with the newest', [advance], [71, 100, 30, true]],
  ['follows', [advance, () => grow(5), advance, () => grow(1), advance], [71, 106, 36, true]],
  ['catches up', [advance, () => grow(500), advance, advance], [71, 600, 530, true]],
  [
    'begins anew after a long time',
    [advance, () => grow(9000), advance, advance],
    [9071, 9100, 30, true],
  ],
  ['reaches back to the beginning', [advance, pull, pull, pull], [1, 100, 100, false]],
  ['asks once for two pulls', [advance, (feed) => void pull(feed), pull], [41, 100, 60, true]],
  [
    'goes on after a failure',
    [advance, failing(pull), () => grow(2), failing(advance), advance, pull],
    [41, 102, 62, true],
  ],
  ['keeps the newest few', [advance, (feed) => feed.restart(5), advance], [96, 100, 5, true]],
  [
    'drops the oldest, and a pull brings them back',
    [advance, pull, (feed) => feed.trim(), pull],
    [21, 100, 80, true],
  ],
  ['leaves out what is not wanted', [advance, sift(good)], [71, 99, 27, true]],
  [
    'shows what came while it was not wanted',
    [advance, sift(good), () => grow(20), advance, sift(all)],
    [71, 120, 50, true],
  ],
  [
    'fills the gaps later when it could not at once',
    [advance, sift(good), () => grow(20), failing(sift(all)), advance],
    [71, 120, 50, true],
  ],
])('%s', async (_what, steps, [first, last, count, hasPast]) => {
  grow(100)
  // Small sizes bring the limits within reach: two pages make 60 rows, trim leaves 51 to 100, and
  // the next pull brings back 21 to 50.
  const feed = new Feed(source, { page: 30, most: 50 })
  for (const step of steps) await step(feed)
  const ids = feed.rows.value.map(({ id }) => id)
  expect([ids[0], ids.at(-1), ids.length, feed.hasPast.value]).toEqual([
    first,
    last,
    count,
    hasPast,
  ])
  // No row may come twice or out of order, even where an answer overlaps what is already there, as
  // after sift.
  expect(ids).toEqual([...new Set(ids)].sort((a, b) => a - b))
})

test('an answer to a question of before changes nothing; requests wait for each other', async () => {
  grow(100)
  const feed = new Feed(source)
  const late = feed.advance()
  // Waits until the first request is out. A restart before that would end the turn without a
  // question, and "recent 30" would not be in the list.
  while (!asked.length) await Promise.resolve()
  const restart = feed.restart(5)
  await expect(late).rejects.toThrow()
  await Promise.all([restart, feed.advance()])
  expect(feed.rows.value).toHaveLength(5)
  // The last question starts from row 100, which the feed knows from the answer to the restart:
  // advance has waited for it.
  expect(asked).toEqual(['recent 30', 'recent 5', 'after 100'])
})
