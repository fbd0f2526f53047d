/*
 * Checks where a panel lands around fields in a window of 1280 by 800, with a gap of 8.
 */
import { expect, test } from 'vitest'
import { placeBeside } from './place'

const seen = { left: 0, top: 0, right: 1280, bottom: 800 }
const box = (left: number, top: number, width = 160, height = 48) => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
})

// Under the first field: its centre 680 less half the panel gives 500, and 148 + 8 + 370 gives
// 526. In the last row every side would cover the field once moved inside the window, so the first
// choice stays, with its lower edge held at 792.
test.each([
  ['under the field', box(600, 100), { width: 360, height: 370 }, { left: 500, bottom: 526 }],
  ['above it', box(600, 600), { width: 360, height: 370 }, { left: 500, bottom: 592 }],
  ['beside it', box(600, 380), { width: 360, height: 500 }, { left: 768, bottom: 654 }],
  ['on its left', box(1100, 380), { width: 360, height: 500 }, { left: 732, bottom: 654 }],
  ['whole at the edge', box(10, 100), { width: 360, height: 370 }, { left: 8, bottom: 526 }],
  ['over it at last', box(300, 380, 700), { width: 940, height: 500 }, { left: 180, bottom: 792 }],
])('a panel stands %s', (_, field, panel, at) => {
  expect(placeBeside(field, panel, seen)).toEqual(at)
})
