/*
 * Opens, saves and replaces programs against a box started for each test, while helpers answer the
 * questions and file choices as an operator would. The first group runs the same tests for two
 * interface versions, which save and load through different paths. Failures are planted in the
 * box's faults under such a path. An operation is usually begun without awaiting it, since it
 * can't end before the helper has answered its question.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { loadForms } from '@/link/api/shapes'
import { openProgram, saveProgramAs, saveUnsaved } from '@/files/open-and-save'
import { openSubProgram, saveNodeAs } from '@/files/pick'
import { endOwner } from '@/kit/owner'
import { endAction } from '@/link/actions'
import { program } from '@/program/session'
import { awaited } from '@/program/turns'
import { doWithFile } from '@/screens/program/files/actions'
import type { VuroProgramDocument } from '@/shared/program/vuro-program'
import { dispatch, state } from '@/store'
import { answer, cancelFiles, chooseFile, isAsked, leave, read } from '@test/helpers/operator'
import '@test/helpers/kinds'
import { freeAddress } from '@test/helpers/address'

await loadForms() // a page has them before it shows a program

const address = await freeAddress()
let box: Box
const document = (file: string): VuroProgramDocument => JSON.parse(String(box.files.read(file)))
/**
 * The planted refusal stays until its key is deleted, as the test of a refused save does before it
 * saves again.
 */
const refuse = (path: string, code: number, message = 'No') =>
  (box.faults.calls[path] = { refuse: { code, message } })

beforeEach(async () => {
  box = await startBox({ address })
  dispatch('ipConnect/backendIP', address)
  dispatch('data/runStatusNow', 'Stopped')
})
// Every test starts its box on the same address, so the old one has to stop before the next
// begins.
afterEach(() => {
  leave()
  box.stop()
})

describe.each([
  {
    holder: 'the box',
    version: '1.42.0',
    saving: '/api/program-v2/save',
    loading: '/api/program-v2/load',
  },
  { holder: 'the page', version: '1.15.8', saving: '/api/file/save', loading: '/api/file/load' },
])('a program that $holder holds', ({ version, saving, loading }) => {
  // Runs after the outer beforeEach, so the box is already up when the program is opened.
  beforeEach(async () => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    await program().open({ name: 'pick-and-place.pro', path: '/' })
  })
  // Marks the program as changed straight in the store, without a real edit, so that isUnsaved
  // holds until a save succeeds.
  const touch = () => {
    dispatch('newProgramTree/isConsistent', false)
    dispatch('data/isTempProgram', true)
  }

  test('keeps the dots of its name', async () => {
    // Only the ending of a program counts as one: 'cell.v2' becomes 'cell.v2.pro', while
    // 'cell.v3.pro' doesn't get a second '.pro'. The name kept by the session has no ending, hence
    // 'cell.v3' below.
    for (const typed of ['cell', 'cell.v2', 'cell.v3.pro']) {
      const saved = saveProgramAs()
      await chooseFile({ name: typed, path: '/' })
      expect(await saved).toBe(true)
    }
    const names = box.files.list('/', 'PROGRAM').fileList.map(({ name }) => name)
    expect(names).toEqual(expect.arrayContaining(['cell.pro', 'cell.v2.pro', 'cell.v3.pro']))
    expect(program().file.name).toBe('cell.v3')
  })

  test('takes the place of another file only when that is meant', async () => {
    const before = box.files.read('/ask-first.pro')
    const saved = saveProgramAs()
    // Not awaited yet, because the choice leads to a question that has to be answered first.
    const chosen = chooseFile({ name: 'ask-first', path: '/' })
    expect(await answer('cancel')).toContain('ask-first.pro already exists.')
    await chosen
    expect(box.files.read('/ask-first.pro')).toEqual(before)
    expect(program().file.name).toBe('pick-and-place')

    // Cancelling the question didn't end the save: the promise from above still waits, and this
    // second choice completes it.
    const again = chooseFile({ name: 'ask-first', path: '/' })
    await answer('ok')
    await again
    expect(await saved).toBe(true)
    expect(document('/ask-first.pro').VuroProgram.name).toBe('ask-first')
  })

  test('stays when another one is refused at once, and the reason is shown', async () => {
    refuse(loading, 60001, 'The file is damaged')
    void openProgram()
    await chooseFile({ name: 'ask-first.pro', path: '/' })
    expect(await read('progress')).toMatchObject({ hasFailed: true, reason: 'The file is damaged' })
    expect(program().file.name).toBe('pick-and-place')
  })

  test('is saved whatever is tapped while Save waits for the last edit', async () => {
    // The promise's callback runs at once, so arrive already holds the real resolver on the next
    // line. Until it is called, Save has an edit to wait for.
    let arrive = () => {}
    void awaited(new Promise<void>((end) => (arrive = end)))
    touch()
    void doWithFile('save')
    // Ends the current action while Save is still waiting, and the save must go through all the
    // same.
    endAction()
    arrive()
    await expect.poll(() => program().isUnsaved).toBe(false)
  })

  test('is saved also while a save of the one before still waits', async () => {
    let arrive = () => {}
    void awaited(new Promise<void>((end) => (arrive = end)))
    const before = doWithFile('save')
    // Ends the owner under which the first save waits, so that save rejects with an error naming
    // 'program'. The second save is begun after this and must not be lost with the first.
    endOwner('program')
    touch()
    void doWithFile('save')
    arrive()
    await expect(before).rejects.toThrow('program')
    await expect.poll(() => program().isUnsaved).toBe(false)
  })

  test('counts as saved when the box has said so', async () => {
    touch()
    refuse(saving, 500)
    // A refused save keeps the unsaved mark, so the same save can be tried again once the refusal
    // is gone.
    expect(await program().save()).toBe(false)
    expect(program().isUnsaved).toBe(true)
    delete box.faults.calls[saving]
    expect(await program().save()).toBe(true)
    expect(program().isUnsaved).toBe(false)
  })

  test('is replaced unsaved only when that is meant', async () => {
    // An unchanged program may go without a question; no answer is given here.
    expect(await saveUnsaved('program')).toBe(true)
    touch()
    for (const [button, mayGo] of [
      ['cancel', false],
      ['discard', true],
    ] as const) {
      // Neither answer clears the unsaved mark, so each round, and the one after the loop, asks
      // again.
      const isReady = saveUnsaved('program')
      expect(await answer(button)).toContain(
        "The program 'pick-and-place.pro' has been modified.\nDo you",
      )
      expect(await isReady).toBe(mayGo)
    }
    // Here Save leads on to a file choice, and cancelling that choice also means that the program
    // may not be replaced.
    const isReady = saveUnsaved('program')
    await answer('save')
    await cancelFiles()
    expect(await isReady).toBe(false)
  })
})

describe('a document', () => {
  beforeEach(() => dispatch('ipConnect/backendInterfaceVersion', '1.15.8'))

  test('is not replaced unasked while edits wait for their Confirm', async () => {
    await program().create()
    dispatch('data/unconfirmedWork', { isEdited: true })
    const isReady = saveUnsaved('program')
    const question = await answer('cancel')
    // The mark is taken back before the checks, because the store is shared and a failed check
    // would otherwise leave it to the next test.
    dispatch('data/unconfirmedWork', null)
    expect([question, await isReady]).toEqual([expect.stringMatching(/will not be saved/), false])
  })

  test('begins with the variables, and a new one has no file yet', async () => {
    const old = document('/pick-and-place.pro')
    // Writes a program without its InitVariables node. Opening it must put that node back in front
    // of 'Program'.
    const Nodes = old.VuroProgram.Nodes.filter(({ labelName }) => labelName !== 'InitVariables')
    box.files.write('/old.pro', JSON.stringify({ VuroProgram: { ...old.VuroProgram, Nodes } }))
    await program().open({ name: 'old.pro', path: '/' })
    expect(state.data.cacheNodes.map(({ labelName }) => labelName)).toEqual([
      'InitVariables',
      'Program',
    ])
    expect(program().hasFile).toBe(true)

    // A new program counts as neither filed nor complete; saving it under a name is what gives it
    // a file.
    expect(await program().create()).toBe(true)
    expect(program().hasFile).toBe(false)
    expect(await program().isComplete()).toBe(false)
    await program().save({ name: 'named', path: '/' })
    expect(program().hasFile).toBe(true)
  })

  test('gives and takes sub-programs, and stays the open program', async () => {
    await program().open({ name: 'pick-and-place.pro', path: '/' })
    // The callback gets the read as a function and simply runs it, with nothing around it.
    const loaded = openSubProgram((read) => read())
    await chooseFile({ name: 'pick-and-place.pro', path: '/' })
    // Choosing the open program itself brings a notice and leaves the choice open, so the next
    // file completes the same promise.
    expect(await answer('ok')).toContain('The name is the same as the current program.')
    await chooseFile({ name: 'ask-first.pro', path: '/' })
    expect((await loaded)?.VuroProgram.Nodes.length).toBeGreaterThan(0)

    // The variables node comes first in the list, so the program's main node is the second. The
    // clone keeps the test's node apart from the one in the store.
    const [, main] = state.data.cacheNodes
    const [node] = structuredClone(main.children) as never as typeof state.data.cacheNodes
    dispatch('data/cacheCurrentNode', node)
    const saved = saveNodeAs(node.title)
    await chooseFile({ name: 'part', path: '/' })
    expect(await saved).toEqual({ name: 'part', path: '/' })
    // The saved file holds a single 'Program' node. The children of the chosen node become its
    // children, rather than the node itself being put inside.
    const [part, ...others] = document('/part.pro').VuroProgram.Nodes
    expect(others).toEqual([])
    expect(part).toMatchObject({
      labelName: 'Program',
      children: (node.children || []).map(({ id, config }) => ({ id, config })),
    })
    // Saving a node to its own file must not change which program the box has open.
    expect(box.openProgram.file).toBe('/pick-and-place.pro')
    expect(isAsked()).toBe(false)
  })
})
