/*
 * Collects the texts that the box and shared tables supply and checks that the text files have a
 * row for them. `packs` maps a row's key to the pack of its file, and both tables of cases look
 * texts up there. The first table demands the START pack, the second is content with a row in any
 * pack.
 */
import { expect, test } from 'vitest'
import { errorCodeTable } from '@/shared/messages/error-texts'
import { FAILURES } from '@/shared/messages/failures'
import { messageTexts } from '@/shared/messages/message-texts'
import { IoType } from '@/shared/robot/constants'
import {
  standardInputActionInfo,
  standardOutputActionInfo,
  variantOf,
  type IoActionInfo,
} from '@/shared/robot/io-actions/catalog'
import files from '@/texts/all'
import { numberMarks } from '@/texts/fill'
import { LOG_LINES } from '../../box/backend/log'
import { AUTHORITIES } from '../../box/subjects/accounts/roles'
import { ENCODER_TYPES } from '../../box/subjects/conveyors/records'
import { NEW_FEATURE } from '../../box/subjects/features'
import { ACTIONS } from '../../box/subjects/io-actions/actions'
import { EXAMPLES } from '../../box/subjects/log-center/examples'
import { RULES } from '../../box/subjects/log-center/exports'
import { ALIASES } from '../../box/subjects/modbus/serial-ports'
import { GROUPS } from '../../box/subjects/update/firmware'
import { JOB_FAILURES } from '../../box/subjects/update/jobs'
import { packOf, START } from '../../tools/text-packs'

// These texts reach `tr` at run time, so no compiler sees that one lacks its row.

const packs = new Map(
  Object.entries(files).flatMap(([file, rows]) =>
    Object.keys(rows).map((key) => [key, packOf(file)] as const),
  ),
)
const keyOf = (text: string) => numberMarks(text, Infinity)

test.each<[string, readonly string[]]>([
  ['messages', Object.values(messageTexts)],
  ['log lines', LOG_LINES],
  ['alerts', [NEW_FEATURE]],
  ['script errors', FAILURES],
  ['result codes', Object.values(errorCodeTable)],
])('the %s of the box have rows that are there on every screen', (_, texts) => {
  // The filter keeps the texts that are missing or in another pack, so a failure lists them by
  // name. A key found in two files counts for the later file, as a Map keeps the last value.
  expect(texts.filter((text) => packs.get(keyOf(text)) !== START)).toEqual([])
})

/**
 * An output action is taken once per value of `IoType`, because `variantOf` makes its info depend
 * on the type. Actions whose sdkValue consists of digits alone are left out.
 */
const actions = [
  ...Object.keys(ACTIONS.input).map((sdkValue) => standardInputActionInfo({ sdkValue })),
  ...Object.keys(ACTIONS.output).flatMap((sdkValue) =>
    Object.values(IoType).map((type) => variantOf(standardOutputActionInfo({ sdkValue }), type)),
  ),
].filter(({ sdkValue }) => !/^\d+$/.test(sdkValue))
const textsOf = ({ showName, tableName, descMain, descSub }: IoActionInfo) => [
  showName,
  tableName,
  ...descMain.flat(),
  ...descSub,
]
/**
 * `Info` is searched as a string: from `"key":"Lost"` the lookbehind takes `Lost`, up to the next
 * quote. A report without `Info`, or without such a key, adds just its type and name.
 */
const reports = EXAMPLES.flatMap(({ event: { Type, Name, Info } }) => [
  Type,
  Name,
  ...(Info?.match(/(?<="key":")[^"]+/g) ?? []),
])

test.each<[string, (string | undefined)[]]>([
  ['I/O actions', actions.flatMap(textsOf)],
  ['reports', reports],
  ['export rules', RULES.map(({ ruleName }) => ruleName)],
  ['parts with firmware', Object.entries(GROUPS).flat(2)],
  ['failures of an update', Object.values(JOB_FAILURES)],
  ['rights', AUTHORITIES.map(({ authorityName }) => authorityName)],
  ['serial ports', Object.values(ALIASES)],
  ['encoders', ENCODER_TYPES.map(({ name }) => name)],
])('the %s of the box have rows', (_, texts) => {
  // Undefined, empty and letterless texts need no row, so '24' passes. The Set then names a text
  // once, however many actions share it.
  const lacking = texts.filter((text) => text && /[a-z]/i.test(text) && !packs.has(text))
  expect([...new Set(lacking)]).toEqual([])
})

test('"IO trigger" has no row: the page knows that message by its English text', () => {
  expect(packs.has('IO trigger')).toBe(false)
})
