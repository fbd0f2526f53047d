/*
 * Checks how weldingRpcCall turns a reply into a result code, a rejection and a message to the
 * operator, and how storeRecords brings the welding curves on the box from a loaded list to an
 * edited one. The reply tests replace fetch, so their calls end there. The curve tests talk to the
 * box and then look at what it holds. They change its records, so each test starts a box of its
 * own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { WELDING_BOX } from '../../box/subjects/welding/edition'
import {
  newRecord,
  readRecords,
  storeRecords,
  type CurveRecord,
} from '@/plugins/welding/pages/welder/curves/records'
import { weldingRpcCall } from '@/plugins/welding/welder/rpc'
import { weldingWelderApi as api } from '@/shared/paths/welding'
import { isHandled } from '@/shared/waiting/handled'
import { dispatch } from '@/store'
import { setLanguage } from '@/texts'
import { freeAddress } from '@test/helpers/address'
import { answer, isAsked, leave } from '@test/helpers/operator'

// The tests have no browser page, so these globals get bare stubs before the language is set. It
// is English because messages are compared word for word.
vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
vi.stubGlobal('document', { documentElement: {} })
await setLanguage('en')

const [IO, BUS] = ['VW-500', 'VW-500 Bus']
let box: Box

beforeEach(async () => {
  box = await startBox({ ...WELDING_BOX, address: await freeAddress() })
  dispatch('ipConnect/backendIP', box.options.address)
})
afterEach(() => {
  vi.restoreAllMocks()
  leave()
  box.stop()
})

// The columns are reply, options, result code and message. The code is the first item of a list or
// the bare number; an empty list counts as -10000. `errorMsg: false` silences a bad code, as with
// -4, but not an error reply, as the last row shows.
test.each([
  [{ result: [0, true] }, {}, 0, undefined],
  [{ result: 1001 }, {}, 1001, '[1001] Parameter Error'],
  [{ result: -4 }, { errorMsg: false }, -4, undefined],
  [{ result: [] }, {}, -10000, '[-10000] Unknown RPC Error'],
  [{ result: 77 }, {}, 77, '[77] Unknown RPC Error'],
  [{ result: ['IO'] }, { hasResultCode: false }, undefined, undefined],
  [{ error: { message: 'No such thing' } }, { errorMsg: false }, 'rejects', 'No such thing'],
])('the reply %j with %j gives %s', async (reply, options, outcome, told) => {
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json(reply))
  // A rejection that is not marked as handled gives `false`, which no row expects.
  const given = await weldingRpcCall('Welder.isConnected', [], options).then(
    ({ resultCode }) => resultCode,
    (error) => isHandled(error) && 'rejects',
  )
  expect(given).toBe(outcome)
  expect(isAsked() ? await answer('ok') : undefined).toBe(told)
})

const called = (record: CurveRecord, welder_name: string) => ({ ...record, welder_name })
const fresh = (name: string) => called(newRecord([]), name)
/** The records' names, and which they once were. */
const stored = () =>
  box.installation.data.welderCurves.map(({ welder_name, comm_modes }) => {
    // Read from the stored modes and not from the name, so a curve is still recognised after a
    // rename: the IO curve under the other name reads "VW-500 Bus: io".
    const origin = comm_modes ? (comm_modes[0].endsWith('IO') ? 'io' : 'bus') : 'new'
    return `${welder_name}: ${origin}`
  })

/**
 * The columns are the end of the title, the edit, the call that the box refuses, and the records
 * expected afterwards. In a trade no order of plain renames works, because each name is still
 * taken when the other record wants it.
 */
const EDITS: [string, (loaded: CurveRecord[]) => CurveRecord[], string | null, string[]][] = [
  ['takes a deleted name', ([, bus]) => [bus, fresh(IO)], null, [`${BUS}: bus`, `${IO}: new`]],
  ['is renamed to a deleted name', ([, bus]) => [called(bus, IO)], null, [`${IO}: bus`]],
  [
    'takes the name that a later one gives up',
    ([io, bus]) => [called(io, BUS), called(bus, 'B')],
    null,
    [`${BUS}: io`, 'B: bus'],
  ],
  [
    'trades names with another',
    ([io, bus]) => [called(io, BUS), called(bus, IO)],
    null,
    [`${BUS}: io`, `${IO}: bus`],
  ],
  [
    'can not be renamed, and a new one wants its name',
    ([io, bus]) => [called(io, 'A'), bus, fresh(IO)],
    api.welderCurveRename,
    [`${IO}: io`, `${BUS}: bus`],
  ],
  [
    'can not trade names',
    ([io, bus]) => [called(io, BUS), called(bus, IO)],
    api.welderCurveRename,
    [`${IO}: io`, `${BUS}: bus`],
  ],
  [
    'wants the name of one that can not be deleted',
    ([, bus]) => [called(bus, IO)],
    api.welderCurveDelete,
    [`${IO}: io`, `${BUS}: bus`],
  ],
]

test.each(EDITS)(
  'no curve is lost or doubled when a record %s',
  async (_, edit, refused, after) => {
    const loaded = await readRecords()
    if (refused) box.faults.calls[refused] = { refuse: 500 }
    const { tookAny, tookAll } = await storeRecords(loaded, edit(loaded))
    expect(stored()).toEqual(after)
    // One refusal makes both false, even with a new record in the list: the name it wants was not
    // given up.
    expect([tookAny, tookAll]).toEqual([!refused, !refused])
  },
)

test('after a failed load a new record replaces none that the box has', async () => {
  // The empty list is what a failed load leaves. The curves on the box must not pass for deleted,
  // and the new one of the same name must not replace the old; only A is added.
  await storeRecords([], [fresh(IO), fresh('A')])
  expect(stored()).toEqual([`${IO}: io`, `${BUS}: bus`, 'A: new'])
})
