/*
 * Pins down the exact wording that the log center builds from raw report records, error codes and
 * delivery percentages. One error template goes into the store first, and `told` lays each case's
 * fields over a minimal record, so a row names only what matters to it.
 */
import { expect, test } from 'vitest'
import type { EventReportRecord } from '@/shared/wire/log-center'
import { dispatch } from '@/store'
import { reasonOf } from './client'
import { describeReport } from './describe'
import { progressLine } from './overlay/progress-text'

// Code 7 alone gets a template, so the rows with code 8 take the path without one. In the
// arguments `3,a\,b` the backslash keeps the second comma as text, which leaves two arguments: `3`
// and `a,b`.
dispatch('data/ErrorInfo', { 7: 'Joint {}: {}' })
const told = (fields: Partial<EventReportRecord>) =>
  describeReport({ Type: 'Fault', Name: '', Code: 0, Status: 3, ...fields } as EventReportRecord)

// The language is Chinese until one is chosen, and its rows aren't loaded here.
test.each([
  [{ Code: 7, Args: '3,a\\,b' }, 'Fault：Joint 3， a,b', 'Fault: ( Joint 3: a,b ) '],
  [
    { Code: 7, Type: 'User Report', Name: 'Other' },
    'User Report：Other',
    'User Report: ( Other ) ',
  ],
  [{ Code: 8, Name: 'Crash' }, 'Fault：Crash', 'Fault: ( Crash ) '],
  [{ Code: 8 }, 'Fault：Error 8', 'Fault: ( Error 8 ) '],
  [{}, 'Fault', 'Fault'],
])('the event of %j', (fields, listEvent, detailEvent) => {
  // In the list text the colon of `Joint 3: a,b` turns into a comma, but the space behind it
  // stays.
  expect(told(fields)).toMatchObject({ listEvent, detailEvent })
})

test.each([
  ['{"data":[{"key":"Code","value":0}]}', ['Code：0']],
  ['{"data":[{"key"', []],
  ['{"data":[null]}', []],
  ['null', []],
  [undefined, []],
])('the diagnostics in %s', (Info, lines) => {
  expect(told({ Info }).diagnosticLines).toEqual(lines)
})

test('the states of a report', () => {
  // 0 and 10 lie just outside the nine named states and must give an empty text.
  const states = [0, 1, 4, 9, 10].map((Status) => told({ Status }).state)
  expect(states).toEqual(['', 'Queuing', 'Error', 'Deleted', ''])
})

test.each([
  [3001, 'Cannot find the target event report'],
  [7, '7: API request failed'],
  [undefined, 'API request failed'],
])('the reason for the code %s', (code, reason) => {
  expect(reasonOf(code)).toBe(reason)
})

test.each([
  [0, '', ''],
  [1, '', 'Exporting 1%, ( Organizing logs, please wait... ) '],
  [50, '', 'Exporting 50%'],
  [50, '5 seconds', 'Exporting 50%, ( 5 seconds left ) '],
  [100, '', 'Exporting 100%, ( Complete ) '],
])('a delivery at %i with %j left', (percent, timeLeft, line) => {
  expect(progressLine(percent, timeLeft)).toBe(line)
})
