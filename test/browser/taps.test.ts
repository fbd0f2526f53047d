/*
 * Checks which touches and key presses count as a tap when they come in quick succession, slide
 * off, or meet a control that has changed underneath. Each test puts a bare control into an
 * otherwise empty page that has the kit loaded, acts on it, and then reads the list of taps that
 * got through. That list lives in the page and holds the text the control had at each click.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPart } from '@test/helpers/browser'
import { doubleTap } from '@test/helpers/finger'

let open: Awaited<ReturnType<typeof openPart>>
beforeAll(async () => {
  open = await openPart('kit')
})
afterAll(() => open.close())
// The listeners that the tests put on the body would otherwise pile up and note a tap twice.
beforeEach(() => open.page.reload())

/** Shows this control alone. Each tap is noted, and draws it anew: it may say something else by then. */
const show = (html: string, becomes?: string) =>
  open.page.evaluateHandle(
    ([html, becomes]) => {
      // Handed out as a handle, not as a copy, so reading it later gives the taps noted up to
      // then.
      const taps: string[] = []
      document.body.innerHTML = html!
      document.body.addEventListener('click', () => {
        const control = document.querySelector('button, td')!
        taps.push(control.textContent!)
        // The copy keeps attributes such as data-repeats and role, so the second tap meets the
        // same kind of control, though a new element.
        const next = control.cloneNode(true) as Element
        if (becomes) next.textContent = becomes
        // Follows the new text: Resume becomes Pause and gains the mark, Pause becomes Resume and
        // loses it.
        next.toggleAttribute('data-stops', becomes === 'Pause')
        control.replaceWith(next)
      })
      return taps
    },
    [html, becomes],
  )

// The last column holds the texts at the moment of each accepted tap. Pausing gives Pause alone,
// because the second tap would resume. The other way round both count, because by then the button
// reads Pause and stops something.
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

test('what stops is pressed at the first touch, also beside another finger and by one that slides off', async () => {
  const taps = await show('<button data-stops>Stop</button>', 'Pause')
  // Raw touch events are needed here: a ready-made tap presses and lifts in one go, with one
  // finger.
  const touch = await open.page.context().newCDPSession(open.page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: object[]) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: touchPoints as [] })
  const { x, y } = (await open.page.locator('button').boundingBox())!
  const finger = { x: x + 5, y: y + 5, id: 1 }
  const other = { x: 300, y: 300, id: 0 }
  await send('touchStart', other)
  // Lists the fingers that are on the glass. The other one is already there, so id 1 is the new
  // touch.
  await send('touchStart', other, finger)
  // Read while the finger is still down, so the press itself has counted and not the release.
  expect(await taps.jsonValue()).toEqual(['Stop'])
  await send('touchEnd')
  await send('touchStart', finger)
  // Slides from the button to x 300. The tap on Pause counts all the same, as this button still
  // bears data-stops.
  await send('touchMove', { ...finger, x: 300 })
  await send('touchEnd')
  expect(await taps.jsonValue()).toEqual(['Stop', 'Pause'])
})

// The number is how far the second tap lands from the first. At 0 it belongs to the double tap and
// is dropped. At 22 it still falls on the tab, 91 px wide, and counts as a tap of its own.
test.each([
  ['the same place', 0, ['Back']],
  ['beside it', 22, ['Back', 'General']],
])(
  'a tab that takes the place of a button is not hit by its double tap: %s',
  async (_, aside, expected) => {
    const taps = await show('<button>Back</button>')
    await open.page.evaluate(() => {
      const tab = '<button role="tab" style="width: 91px">General</button>'
      // Added after the listener of show and so run after it: the tap is noted first, then the
      // fresh copy of the button gives way to the tab.
      document.body.addEventListener(
        'click',
        () => (document.querySelector('button')!.outerHTML = tab),
      )
    })
    await doubleTap(open.page.locator('button'), undefined, aside)
    expect(await taps.jsonValue()).toEqual(expected)
  },
)

test('a row keeps a tap while its values change, and loses it to another row', async () => {
  const tapRow = async (change: string) => {
    const taps = await show('<table><tr><td>Idle</table>')
    await open.page.evaluate((change) => {
      // The change falls between the press and the click. New words leave the row element in
      // place, and the click notes Busy. A new row is another element, and the tap is lost.
      document.body.onpointerdown = () => {
        const row = document.querySelector('tr')!
        if (change === 'words') row.cells[0].textContent = 'Busy'
        else row.outerHTML = '<tr><td>Other</tr>'
      }
    }, change)
    await open.page.locator('td').tap()
    return taps.jsonValue()
  }
  expect([await tapRow('words'), await tapRow('row')]).toEqual([['Busy'], []])
})

test.each([
  ['<button>New</button>', ['New']],
  ['<button data-repeats>More</button>', ['More', 'More', 'More']],
  ['<button data-just-come>Resume</button>', []],
])('Enter that is held on %s', async (html, expected) => {
  const taps = await show(html)
  for (let times = 0; times < 3; times++) {
    // An accepted press replaces the button by a copy without focus, so focus is set again before
    // the next key event. Without a key up in between, the second and third are repeats of a held
    // key.
    await open.page.locator('button').focus()
    await open.page.keyboard.down('Enter')
  }
  await open.page.keyboard.up('Enter')
  expect(await taps.jsonValue()).toEqual(expected)
})
