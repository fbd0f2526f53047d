/*
 * Presses keys in a row on a new Pages and compares the page reached, or "closed" once escape has
 * returned false. The cases fix how the history behaves when a typed symbol changes the page
 * without an entry of its own.
 */
import { expect, test } from 'vitest'
import { Pages } from './pages'

type Step = 'ABC' | 'F(x)' | 'Esc' | 'symbol' | 'Back' | 'a' | 'lock'

test.each<[steps: Step[], end: string]>([
  [['Esc'], 'closed'],
  [['ABC', 'F(x)'], 'functions'],
  [['ABC', 'Esc'], 'closed'],
  [['ABC', 'symbol', 'Back'], 'letters'],
  [['symbol', 'Back'], 'functions'],
  [['symbol', 'a'], 'letters'], // one symbol, then the letters
  [['symbol', 'a', 'F(x)'], 'functions'],
  [['ABC', 'symbol', 'a', 'F(x)'], 'letters'],
  [['ABC', 'symbol', 'a', 'F(x)', 'F(x)'], 'functions'],
  [['symbol', 'lock', 'a'], 'symbols'],
  [['symbol', 'lock', 'Back', 'symbol', 'a'], 'symbols'], // locked until the keyboard closes
])('%j leads to %s', (steps, end) => {
  const pages = new Pages()
  let isOpen = true
  // "F(x)" and "Back" do the same. After ABC, symbol and "a" the history still holds functions and
  // letters, so the first "F(x)" leads to the letters and a second one to the functions.
  const press: Record<Step, () => void> = {
    ABC: () => pages.open('letters'),
    symbol: () => pages.open('symbols'),
    'F(x)': () => pages.back(),
    Back: () => pages.back(),
    Esc: () => (isOpen = pages.escape()),
    lock: () => (pages.isLocked = true),
    a: () => pages.typed(),
  }
  for (const step of steps) press[step]()
  expect(isOpen ? pages.page : 'closed').toBe(end)
})
