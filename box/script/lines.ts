import { Incomplete } from './names'
import { callOf, quote, type Code } from './quote'

export type Exit = 'break' | 'continue'

/** What a Break has to leave on its way to its loop. */
interface Scope {
  sort: 'loop' | 'watched' | 'function'
  exits: Set<Exit>
}

const INDENT = '  '

/** The text of a script while it is written, and the blocks that are open in it. */
export class Lines {
  protected rows: string[] = []
  private scopes: Scope[] = []
  private depth = 0

  get text() {
    return this.rows.join('\n') + '\n'
  }

  line(code: string | Code) {
    this.rows.push(INDENT.repeat(this.depth) + code)
  }

  /** All arguments but `Code` are quoted. */
  call(name: string, ...args: unknown[]) {
    this.line(callOf(name, ...args))
  }

  block(head: string, body: () => void, tail = 'end') {
    this.line(head)
    this.depth++
    try {
      body()
    } finally {
      this.depth--
    }
    if (tail) this.line(tail)
  }

  /** Calls a function of the box however the body is left: by its end, a Break or a watched condition. */
  leaving(name: string, value: unknown, body: () => void) {
    this.block('do', () => {
      this.line(`local _left <close> = ${callOf('whenLeft', name, value)}`)
      body()
    })
  }

  /** A function that is called from elsewhere: `head` ends with "function()". */
  routine(head: string, body: () => void, tail = 'end') {
    this.within('function', () => this.block(head, body, tail))
  }

  /** A loop that a Break acts on. `afterRound` follows a "continue" too. */
  loop(head: string, body: () => void, afterRound?: () => void) {
    this.block(head, () => {
      const first = this.rows.length
      if (this.within('loop', body).has('continue')) {
        // Lua jumps into the scope of no local.
        const round = this.rows.splice(first)
        this.line('do')
        for (const row of round) this.rows.push(INDENT + row)
        this.line('end')
        this.line(`::${this.roundEnd(1)}::`)
      }
      afterRound?.()
      this.call('nextRound')
    })
  }

  /** Again and again, or once. No Break acts on it. */
  repeat(isForever: boolean, body: () => void) {
    if (!isForever) return body()
    this.block('while true do', () => {
      body()
      this.call('nextRound')
    })
  }

  /** The body is left as soon as the condition fails, and its move brakes. */
  watched(condition: string | Code, body: () => void) {
    const first = this.rows.length
    const head = `asLongAs(${asFunction(condition)}, function()`
    const exits = this.within('watched', () => this.block(head, body, 'end)'))
    if (exits.size) this.rows[first] = this.rows[first].replace(/\S/, 'local _exit = $&')
    for (const exit of exits)
      this.block(`if _exit == ${quote(exit)} then`, () => this.leaveLoop(exit))
  }

  leaveLoop(exit: Exit) {
    const scope = this.scopes.at(-1)
    const target = this.scopes.findLast(({ sort }) => sort !== 'watched')
    if (!scope || target?.sort !== 'loop') throw new Incomplete()
    scope.exits.add(exit)
    if (scope.sort === 'watched') this.line(`do return ${quote(exit)} end`)
    else this.line(exit === 'break' ? 'break' : `goto ${this.roundEnd(0)}`)
  }

  /** Code from a file, as it stands. Pages know it by the markers. */
  embed(script: string) {
    this.line('runEmbedded(function(setLabel)')
    this.rows.push(
      '--subscript context start',
      script.replace(/^\uFEFF/, '').trimEnd(),
      '--subscript context end',
    )
    this.line('end)')
  }

  /** Lua wants a name of its own for that of each loop within another. */
  private roundEnd(closed: number) {
    return `continue_${this.scopes.length + closed}`
  }

  private within(sort: Scope['sort'], body: () => void) {
    const scope: Scope = { sort, exits: new Set() }
    this.scopes.push(scope)
    try {
      body()
    } finally {
      this.scopes.pop()
    }
    return scope.exits
  }
}

/** The brackets keep the function in the traceback of an error. */
export const asFunction = (expression: string | Code) => `function() return (${expression}) end`
