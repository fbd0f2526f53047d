import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPart } from '@test/helpers/browser'
import { doubleTap } from '@test/helpers/finger'

let open: Awaited<ReturnType<typeof openPart>>
beforeAll(async () => {
  open = await openPart('kit')
})
afterAll(() => open.close())
beforeEach(() => open.page.reload())

/** Shows this control alone. Each tap is noted, and draws it anew: it may say something else by then. */
const show = (html: string, becomes?: string) =>
  open.page.evaluateHandle(
    ([html, becomes]) => {
      const taps: string[] = []
      document.body.innerHTML = html!
      document.body.addEventListener('click', () => {
        const control = document.querySelector('button, td')!
        taps.push(control.textContent!)
        const next = control.cloneNode(true) as Element
        if (becomes) next.textContent = becomes
        next.toggleAttribute('data-stops', becomes === 'Pause')
        control.replaceWith(next)
      })
      return taps
    },
    [html, becomes],
  )

test.each([
  ['adds one thing', '<button>New</button>', undefined, ['New']],
  ['counts by two', '<button data-repeats>More</button>', undefined, ['More', 'More']],
  ['ticks and unticks', '<button role="checkbox">Tick</button>', undefined, ['Tick', 'Tick']],
  ['opens one folder', '<table><tr><td>Folder</table>', 'File in it', ['Folder']],
  ['pauses', '<button data-stops>Pause</button>', 'Resume', ['Pause']],
  ['resumes and pauses', '<button>Resume</button>', 'Pause', ['Resume', 'Pause']],
])('a double tap %s', async (_, html, becomes, expected) => {
  const taps = await show(html, becomes)
  await doubleTap(open.page.locator('button, td'))
  expect(await taps.jsonValue()).toEqual(expected)
})

test.each([
  ['<button>New</button>', ['New']],
  ['<button data-repeats>More</button>', ['More', 'More', 'More']],
])('Enter that is held on %s', async (html, expected) => {
  const taps = await show(html)
  for (let times = 0; times < 3; times++) {
    await open.page.locator('button').focus()
    await open.page.keyboard.down('Enter')
  }
  await open.page.keyboard.up('Enter')
  expect(await taps.jsonValue()).toEqual(expected)
})
