import type { ExpressionToken } from '@/shared/program/expression'
import { wordsOf, type Naming, type Word } from './words'

const UNARY = 'not - # ~'.split(' ')
const BINARY = '+ - * / // % ^ .. < > <= >= == ~= & | ~ << >> and'.split(' ')
const DEEPEST = 60 // Lua gives up at 200, blocks included

class Misfit extends Error {}

/** Lua's grammar of an expression, without functions of its own, and with "xor" as weak as "or". */
class Reader {
  place = 0
  private depth = 0

  constructor(private words: Word[]) {}

  /** The one that begins here. Where there is none, the place stays. */
  read() {
    const { place } = this
    try {
      return this.expression()
    } catch (error) {
      if (!(error instanceof Misfit)) throw error
      this.place = place
      this.depth = 0
    }
  }

  private expression(): string {
    if (++this.depth > DEEPEST) throw new Misfit()
    let code = this.chain()
    for (let word; (word = this.take('or', 'xor'));)
      code = word === 'or' ? `${code} or ${this.chain()}` : `xor(${code}, ${this.chain()})`
    this.depth--
    return code
  }

  private chain() {
    let code = this.operand()
    for (let sign; (sign = this.take(...BINARY));) code += ` ${sign} ${this.operand()}`
    return code
  }

  private operand() {
    const signs: string[] = []
    for (let sign; (sign = this.take(...UNARY));) signs.push(sign)
    const value =
      this.takeSort('number') ??
      this.take('nil', 'true', 'false') ??
      this.textOrTable() ??
      this.withSuffixes(this.bracketed('(', ')') ?? this.name())
    return [...signs, value].join(' ').replace(/^([-#~]) (?!-)/, '$1')
  }

  private withSuffixes(code: string) {
    for (;;) {
      if (this.take('.')) code += `.${this.key()}`
      else if (this.take(':')) code += `:${this.key()}${this.must(this.callArguments())}`
      else {
        const suffix = this.bracketed('[', ']') ?? this.callArguments()
        if (!suffix) return code
        code += suffix
      }
    }
  }

  private callArguments() {
    if (!this.take('(')) return this.textOrTable()
    if (this.take(')')) return '()'
    const all = [this.expression()]
    while (this.take(',')) all.push(this.expression())
    return `(${all.join(', ')}${this.must(this.take(')'))}`
  }

  private textOrTable() {
    if (!this.take('{')) return this.takeSort('text')
    const entries: string[] = []
    while (!this.take('}')) {
      const key = this.bracketed('[', ']') ?? (this.peek(1) === '=' ? this.key() : '')
      entries.push((key && `${key} ${this.must(this.take('='))} `) + this.expression())
      if (this.peek() !== '}') this.must(this.take(',', ';'))
    }
    return `{${entries.join(', ')}}`
  }

  private bracketed(open: string, close: string) {
    if (!this.take(open)) return
    const inner = this.expression()
    this.must(this.take(close))
    return inner.startsWith('[') ? `${open} ${inner} ${close}` : open + inner + close
  }

  private name = () => this.must(this.takeSort('name'))
  private key = () => this.must(/^\w+$/.exec(this.name())?.[0])
  private peek = (ahead = 0) => this.words[this.place + ahead]?.code

  private take(...codes: string[]) {
    return codes.includes(this.peek()) ? this.words[this.place++].code : undefined
  }

  private takeSort(sort: Word['sort']) {
    return this.words[this.place]?.sort === sort ? this.words[this.place++].code : undefined
  }

  private must(code: string | undefined) {
    if (code === undefined) throw new Misfit()
    return code
  }
}

/** The tokens as Lua, if they are exactly one expression. `known`: what it can name without having picked it. */
export function expressionOf(
  tokens: readonly ExpressionToken[],
  naming: Naming,
  known?: readonly ExpressionToken[],
) {
  const words = wordsOf(tokens, naming, known) ?? []
  const reader = new Reader(words)
  const code = reader.read()
  return reader.place === words.length ? code : undefined
}

/** A line of script. Its expressions are translated; whether the rest is Lua shows when the script is loaded. */
export function statementsOf(tokens: readonly ExpressionToken[], naming: Naming) {
  const words = wordsOf(tokens, naming)
  if (!words) return
  const reader = new Reader(words)
  const parts: string[] = []
  while (reader.place < words.length) parts.push(reader.read() ?? words[reader.place++].code)
  return parts.join(' ')
}

const verdicts = new WeakMap<readonly ExpressionToken[], boolean>()

/** Whether its names exist is not asked. Some typed ones can only be read by who knows them: "Door open", "end". */
export function isExpression(
  tokens: readonly ExpressionToken[],
  known: () => readonly ExpressionToken[] = () => [],
) {
  const isRight = (names?: readonly ExpressionToken[]) =>
    !!expressionOf(tokens, () => 'value()', names)
  if (!verdicts.has(tokens)) verdicts.set(tokens, isRight())
  return verdicts.get(tokens)! || isRight(known())
}
