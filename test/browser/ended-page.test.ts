import { expect, onTestFinished, test } from 'vitest'
import { openPage, untilConnected } from '@test/helpers/browser'
import { programScreen, SIDES } from '@test/helpers/program'

// A browser that is short of memory ends the page without a word, and loads it anew.

test('what is unsaved outlasts an ended page and a slow database; a damaged record stops no start', async () => {
  const open = await openPage(SIDES.document)
  onTestFinished(open.close)
  const { page } = open
  const screen = programScreen(open)
  const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name })
  const note = () => page.evaluate(() => sessionStorage.getItem('keptAs'))
  /** Nothing that the page does on leaving is done. */
  async function endPage() {
    await page.evaluate(() => {
      const act = Storage.prototype.setItem
      Storage.prototype.setItem = function (...item) {
        if (item[0] !== 'store') act.apply(this, item)
      }
    })
    await page.reload()
  }

  await screen.open()
  await screen.newProgram()
  await screen.add('Comment')
  const rows = await screen.rows()
  const before = await note()
  await page.waitForTimeout(1500) // until the database has it
  await page.addInitScript(() => {
    const act = IDBFactory.prototype.open
    IDBFactory.prototype.open = function (...name) {
      const late = {} as { -readonly [Key in keyof IDBOpenDBRequest]: IDBOpenDBRequest[Key] }
      setTimeout(() => {
        const request = act.apply(this, name)
        request.onsuccess = (event) => {
          late.result = request.result
          late.onsuccess?.call(request, event)
        }
      }, 4000)
      return late
    }
  })
  await endPage()
  await answer('Keep changes').tap()
  await untilConnected(page)
  await screen.open()
  expect(await screen.rows()).toEqual(rows)

  await expect.poll(note, { timeout: 15_000 }).not.toBe(before) // the new page has records of its own
  await page.evaluate(
    (tab) =>
      new Promise((resolve) => {
        indexedDB.open('kept', 1).onsuccess = function () {
          const { transaction } = this.result
          const change = transaction.call(this.result, 'tabs', 'readwrite')
          change.objectStore('tabs').put(null, [tab!, 'cacheNodes'])
          change.oncomplete = resolve
        }
      }),
    await note(),
  )
  await endPage()
  await untilConnected(page)
  await screen.open()
  expect(await screen.rows()).not.toEqual(rows)
}, 120_000)

test('a duplicated tab takes over neither the control box nor the program of the first one', async () => {
  const open = await openPage(SIDES.document)
  onTestFinished(open.close)
  const { page } = open
  const screen = programScreen(open)
  await screen.open()
  await screen.newProgram()
  await screen.add('Comment')
  await page.waitForTimeout(1500) // until the database has it
  const copy = page.waitForEvent('popup')
  await page.evaluate(() => void window.open(location.href)) // with a copy of the tab's storage
  await (await copy).getByRole('dialog', { name: 'Enter IP address' }).waitFor()
})
