/*
 * Checks when choosing a control box, from the list or by a typed address, really leads to a
 * connection. The link, the questions and the navigation are mocked, while the fake backend
 * supplies version and edition. An unsaved document and a list closed meanwhile are what may stop
 * it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { ask } from '@/kit/ask'
import { bothConnect } from '@/link/connection'
import { RobotStatus } from '@/shared/robot/constants'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch } from '@/store'
import { chooseListed, chooseTyped } from './choose'

vi.mock('@/link/connection', () => ({ bothConnect: vi.fn() }))
vi.mock('@/kit/ask', () => ({ ask: vi.fn(), tell: vi.fn() }))
vi.mock('../navigation/go', () => ({ goTo: vi.fn() }))
vi.stubGlobal('sessionStorage', { setItem() {} })
// Clears the counted calls, so that each case starts from zero.
afterEach(() => vi.clearAllMocks())
const backend = fakeBackend()

// Columns: version, edition, whether a document is unsaved, and the number of questions expected.
test.each([
  ['1.32.0', {}, true, 1],
  ['1.33.0', {}, true, 2], // it would be lost there
  ['1.33.0', { enableAgv: true }, true, 1],
  ['1.33.0', {}, false, 1],
])(
  'on the way to a box of version %s and edition %j, unsaved document %s: %d questions',
  async (version, edition, isUnsaved, questions) => {
    backend.answer['GET /api/settings/system/customization'] = edition
    dispatch('data/isTempProgram', isUnsaved)
    dispatch('ipConnect/controlBoxListDialogShow', true)
    // The first question, whether to connect, gets yes; a further one, about the unsaved document,
    // gets no. So two questions mean no connection.
    vi.mocked(ask).mockResolvedValueOnce('yes').mockResolvedValue('no')
    const row = {
      ip: '127.0.0.9',
      name: 'Other',
      interfaceVersion: version,
      status: RobotStatus.IDLE,
    }
    await chooseListed(row as ControllerInfo)
    expect([vi.mocked(ask).mock.calls.length, vi.mocked(bothConnect).mock.calls.length]).toEqual([
      questions,
      questions === 1 ? 1 : 0,
    ])
  },
)

test.each([true, false])(
  'a typed box that answers while the list is open, %s, gets the page',
  async (isOpen) => {
    backend.answer['GET /api/settings/robot-name/info'] = { interfaceVersion: '1.33.0' }
    dispatch('data/isTempProgram', false)
    dispatch('ipConnect/controlBoxListDialogShow', true)
    const choosing = chooseTyped('127.0.0.9')
    // chooseTyped is still waiting for the box's info here, so a list closed now counts as calling
    // it off.
    dispatch('ipConnect/controlBoxListDialogShow', isOpen)
    await choosing
    expect(bothConnect).toHaveBeenCalledTimes(Number(isOpen))
  },
)

test('nor does one that takes the unsaved document, but has said so only after the list was closed', async () => {
  backend.answer = {
    'GET /api/settings/robot-name/info': { interfaceVersion: '1.33.0' },
    // A getter, so the list closes at the moment the edition is read. The box does take the
    // document, which leaves the check after that answer as the one thing that stops the
    // connection.
    get 'GET /api/settings/system/customization'() {
      dispatch('ipConnect/controlBoxListDialogShow', false)
      return { enableAgv: true }
    },
  }
  dispatch('data/isTempProgram', true)
  dispatch('ipConnect/controlBoxListDialogShow', true)
  await chooseTyped('127.0.0.9')
  expect(bothConnect).not.toHaveBeenCalled()
})
