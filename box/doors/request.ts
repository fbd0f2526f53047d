import type { IncomingMessage } from 'node:http'
import { LARGEST_UPLOAD } from '@/shared/formats/packages'
import { isRecord } from '@/shared/wire/shape'
import { checkType, isOfType } from '../types/check'
import type { Type } from '../types/declared'
import { Refusal } from './refusal'

const LARGEST = 128 * 2 ** 20 // bytes of a body
const LARGEST_FORM = LARGEST_UPLOAD + 2 ** 20

export type Query = Record<string, string>

/** What a route is given: the body, or else the query. One that isn't of the route's type is refused. */
export async function argumentOf(
  request: IncomingMessage,
  query: Query,
  type: Type = { is: 'any' },
) {
  const body = await bodyOf(request)
  if (type.is === 'any') return body ?? query
  const given = body ?? valuesOf(query, type)
  const isEmpty = isRecord(given) && Object.keys(given).length === 0
  if (isEmpty && isOfType(undefined, type)) return undefined
  checkType('request', given, type)
  return request.method === 'GET' ? query : given
}

/** JSON, or the fields of a form with a file. */
async function bodyOf(request: IncomingMessage): Promise<unknown> {
  const type = request.headers['content-type'] ?? ''
  const isForm = type.startsWith('multipart/')
  const largest = isForm ? LARGEST_FORM : LARGEST
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length
    if (size <= largest) chunks.push(chunk)
  }
  if (size > largest) throw new Refusal(413, 'The request is too large', '请求过大')
  if (!size || request.method === 'GET') return undefined
  const body = new Response(Buffer.concat(chunks), { headers: { 'content-type': type } })
  return isForm ? body.formData() : body.json()
}

/** An address holds only texts, and leaves out what is null. */
function valuesOf(query: Query, type: Type) {
  const records = type.is === 'union' ? type.of : [type]
  const fields = records.flatMap((one) => (one.is === 'record' ? [...one.fields] : []))
  const values: Record<string, unknown> = { ...query }
  for (const [name, field] of fields) {
    const text: string | undefined = query[name]
    const meant = text ? [text, WORDS.get(text) ?? Number(text)] : [text, undefined, null]
    const fitting = [...meant, ...(text === 'null' ? [null] : [])].filter((one) =>
      isOfType(one, field),
    )
    if (fitting.length && fitting[0] !== text) values[name] = fitting[0]
  }
  return values
}

const WORDS = new Map([
  ['true', true],
  ['false', false],
])
