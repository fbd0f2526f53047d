/*
 * Drives `useLoaded` through one long life of a component: overtaken reads, a new subject, hiding
 * and showing, and loss of the link. Each call of `read` lands in `reads`, so the test settles
 * them by index in the order it chooses. The steps build on each other: an added or removed read
 * shifts every later index.
 */
import { h, KeepAlive, nextTick, reactive } from 'vue'
import { expect, test } from 'vitest'
import { createApp } from '@test/helpers/no-page'
import { dispatch } from '@/store'
import { useLoaded, type Loaded } from './loaded'

test('the latest answer wins, a new subject drops the value, a hidden component rests, and a failed read is repeated with the link', async () => {
  const screen = reactive({ isShown: true, name: 'a' })
  const reads: { answer(value: string): void; fail(): void; signal: AbortSignal }[] = []
  const read = (signal: AbortSignal) =>
    new Promise<string>((answer, fail) => reads.push({ answer, fail, signal }))
  let loaded!: Loaded<string>
  const Page = {
    setup() {
      loaded = useLoaded(read, () => screen.name)
      return () => null
    },
  }
  createApp(() => h(KeepAlive, () => screen.isShown && h(Page))).mount({})
  // Two ticks let the watchers and the awaits inside `reload` run before the three fields are
  // taken.
  async function after(act: () => unknown) {
    act()
    await nextTick()
    await nextTick()
    return [loaded.value, loaded.loading, loaded.failed]
  }

  // Mounting has begun read 0; this begins read 1 and aborts read 0, whose late answer is then
  // ignored.
  void loaded.reload()
  expect(await after(() => reads[1].answer('new'))).toEqual(['new', false, false])
  expect(await after(() => reads[0].answer('old'))).toEqual(['new', false, false])
  void loaded.reload()
  expect(await after(() => reads[2].fail())).toEqual(['new', false, true])
  expect(await after(() => (screen.name = 'b'))).toEqual([undefined, true, false])

  // Hiding aborts read 3. Neither the new name nor `reload` starts another, so the count stays at
  // 4 until the page is shown.
  await after(() => (screen.isShown = false))
  await after(() => [(screen.name = 'c'), loaded.reload()])
  expect([reads.length, reads[3].signal.aborted]).toEqual([4, true])
  await after(() => (screen.isShown = true))
  expect(await after(() => reads[4].answer('of c'))).toEqual(['of c', false, false])

  void loaded.reload()
  await after(() => reads[5].fail())
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  expect(await after(() => dispatch('ipConnect/backendWsRes', true))).toEqual(['of c', true, true])
  expect(await after(() => reads[6].answer('again'))).toEqual(['again', false, false])

  // Read 7 is still under way when the link returns. The repeat waits for it, sees it fail and
  // only then begins read 8.
  void loaded.reload()
  await after(() => dispatch('ipConnect/backendWsRes', false))
  await after(() => dispatch('ipConnect/backendWsRes', true))
  await after(() => reads[7].fail()) // it met the dead link
  await after(() => reads[8].answer('behind it'))
  expect([loaded.value, reads.length]).toEqual(['behind it', 9])
})
