/*
 * Turns the TypeScript types of the box's answers into short codes that a page can import as data.
 * Importing a virtual module makes `load` ask the describer, which walks the types of one part of
 * `Answers` with the compiler's checker. Simple types become a letter, and objects become an index
 * into `records`, so that types may share or contain each other. One compiler program serves all
 * these modules until a file of the wire folder changes.
 */
import { readdirSync } from 'node:fs'
import path from 'node:path'
import ts from 'typescript'
import type { Plugin } from 'vite'
import { alias } from './alias.ts'

const PREFIX = 'virtual:forms/'
const WIRE = path.join(alias['@'], 'shared/wire')

/** What the page asks before its home screen can be used: `virtual:forms/start` has these, and `backend` all others. */
const START = [
  'reply',
  'GET /api/settings/robot-name/info',
  'GET /api/settings/robot-name/arm',
  'GET /api/settings/system/customization',
  'GET /api/settings/preferences/language',
  'GET /api/settings/preferences/unit',
  'GET /api/settings/preferences/measure-unit',
  'GET /api/settings/preferences/keyboard_position',
  'GET /api/settings/preferences/dateTime',
  'GET /api/settings/robot-component/serial-number',
  'GET /api/robot/error-infos',
  'POST /api/robot/connect',
]

/** `import('virtual:forms/topics')` holds the forms of `Answers.topics`: see `src/link/form.ts`. */
export function answerForms(): Plugin {
  // Kept between loads, since it holds a whole compiler program. It is made at the first load, and
  // again at the first load after `hotUpdate` has dropped it.
  let describe: ReturnType<typeof describer> | undefined
  return {
    name: 'answer-forms',
    // The leading \0 is Rollup's convention for virtual modules: it keeps other plugins from
    // looking for such an id on disk.
    resolveId: (id) => (id.startsWith(PREFIX) ? `\0${id}` : undefined),
    load(id) {
      if (!id.startsWith(`\0${PREFIX}`)) return
      // One more than the prefix, for the \0: `\0virtual:forms/topics` leaves `topics`.
      const part = id.slice(PREFIX.length + 1)
      describe ??= describer()
      const isOfStart = (name: string) => START.includes(name)
      const forms =
        part === 'start'
          ? describe('backend', isOfStart)
          : describe(part, (name) => part !== 'backend' || !isOfStart(name))
      return `export default ${JSON.stringify(forms)}`
    },
    // The generated modules import nothing, so Vite cannot tell that they depend on the wire
    // types. They are named here, and the describer is dropped first, or they would be made from
    // the old types again.
    hotUpdate({ file }) {
      if (!file.startsWith(WIRE)) return
      describe = undefined
      const { moduleGraph } = this.environment
      return [...moduleGraph.idToModuleMap]
        .filter(([id]) => id.startsWith(`\0${PREFIX}`))
        .map(([, module]) => module)
    },
  }
}

const { TypeFlags } = ts

/**
 * True for forms other than those of string literals, `w` and `e`.
 */
const isNoWord = (form: string) => !/^[we]/.test(form)
/** Of several forms, the first one tells what nothing is. */
const rankOf = (form: string) => 'swe[bn'.indexOf(form[0]) + 1 || 9

/** Asks the compiler what the parts of `Answers` look like. */
function describer() {
  const options: ts.CompilerOptions = {
    strict: true,
    skipLibCheck: true,
    types: [],
    target: ts.ScriptTarget.ES2022,
    module: ts.ModuleKind.ESNext,
    moduleResolution: ts.ModuleResolutionKind.Bundler,
    lib: ['lib.es2023.d.ts', 'lib.dom.d.ts'],
    paths: { '@/*': [`${alias['@']}/*`] },
  }
  const files = readdirSync(WIRE).map((name) => path.join(WIRE, name))
  const program = ts.createProgram(files, options)
  const checker = program.getTypeChecker()
  const source = program.getSourceFile(path.join(WIRE, 'answers.ts'))!
  // Takes the first interface declared in answers.ts, so `Answers` has to stay ahead of any other
  // there.
  const answers = checker.getTypeAtLocation(source.statements.find(ts.isInterfaceDeclaration)!)

  return function describe(part: string, isWanted: (name: string) => boolean) {
    const all = answers.getProperty(part)
    if (!all) throw new Error(`Answers has no ${part}`)
    // Made anew for each call: a place is an index into the records of one module and means
    // nothing in another.
    const records: Record<string, string>[] = []
    const known = new Map<ts.Type, string>()

    const isFunction = (type: ts.Type) => type.getCallSignatures().length > 0
    const isMethod = (field: ts.Symbol) => isFunction(checker.getTypeOfSymbol(field))
    const argumentsOf = (type: ts.Type) => checker.getTypeArguments(type as ts.TypeReference)

    // The order of the tests matters, as the first that fits decides. `*` stands for what is not
    // described further; callers mostly leave such entries out.
    function formOf(type: ts.Type): string {
      const { flags } = type
      // Has to come before the next test, because StringLike includes literals: 'a' gives `w`, ''
      // gives `e`, and plain string gives `s`.
      if (type.isStringLiteral()) return type.value ? 'w' : 'e'
      if (flags & TypeFlags.StringLike) return 's'
      if (flags & TypeFlags.NumberLike) return 'n'
      if (flags & TypeFlags.BooleanLike) return 'b'
      if (flags & TypeFlags.Null) return '-'
      if (flags & TypeFlags.VoidLike) return '?'
      if (!(flags & TypeFlags.StructuredType)) return '*'
      if (type.isUnion()) return unionForm(type)
      // Only the opening bracket is written, since one form follows it: number[][] gives `[[n`.
      if (checker.isArrayType(type)) return `[${formOf(argumentsOf(type)[0])}`
      if (checker.isTupleType(type)) return tupleForm(argumentsOf(type).map(formOf))
      if (type.symbol?.name === 'Promise') return formOf(argumentsOf(type)[0])
      const tagged = type.isIntersection() && type.types.map(formOf).find((form) => form === 's')
      if (tagged) return tagged // `string & {}`
      // Functions and bytes; and the content of a program's file, which goes back as it came.
      const isWhole = isFunction(type) || /^(VuroProgram|ProgramNode)/.test(type.symbol?.name ?? '')
      return isWhole || type.getProperties().some(isMethod) ? '*' : recordForm(type)
    }

    // Members of one form make a plain list, so [number, number] gives `[n`. Mixed ones get a
    // record keyed by position: [string, number] gives `(4` if four records exist, with {0: 's',
    // 1: 'n'} at index 4. The caller has formed the members before, so their own records are
    // already counted in `place`.
    function tupleForm(parts: string[]) {
      if (new Set(parts).size === 1) return `[${parts[0]}`
      const place = records.length
      records.push(
        Object.fromEntries(
          parts.map((form, at) => [at, form] as const).filter(([, form]) => form !== '*'),
        ),
      )
      return `(${place}`
    }

    // Null and undefined become a mark in front of the rest: string | null gives `-s`, string |
    // undefined gives `?s`, and with both it is `~s`.
    function unionForm(type: ts.UnionType) {
      const forms = type.types.map(formOf)
      const marks = ['?', '-'].filter((one) => forms.includes(one))
      return (
        (marks.length > 1 ? '~' : marks.join('')) +
        oneForm(forms.filter((form) => form !== '-' && form !== '?'))
      )
    }

    /** Where several forms will do, what arrives tells which one it has. */
    function oneForm(forms: string[]): string {
      // Plain string covers each literal, so 'a' | (string & {}) has the forms `w` and `s` and
      // ends as `s`.
      const different = [...new Set(forms.includes('s') ? forms.filter(isNoWord) : forms)]
      if (different.length === 1) return different[0]
      // The bracket is taken off and the contents are merged: number[] | string[] gives `[|s|n`.
      if (different.length && different.every((form) => form[0] === '['))
        return `[${oneForm(different.map((form) => form.slice(1)))}`
      if (different.every((form) => /^[we]/.test(form))) return 's'
      // `|` separates the alternatives, so one that holds a `|` itself could not be told apart.
      // Such a union is left undescribed, as is one with a tuple or an undescribed member.
      if (different.some((form) => /[*|(]/.test(form))) return '*'
      return `|${different.sort((a, b) => rankOf(a) - rankOf(b)).join('|')}`
    }

    function recordForm(type: ts.Type) {
      const place = known.get(type) ?? String(records.length)
      if (known.has(type)) return place
      known.set(type, place) // first, since it may contain itself
      const record: Record<string, string> = {}
      // Added while still empty: records found in its fields take later places, and `place` stays
      // the index of this one.
      records.push(record)
      // An index signature is kept under `*`, so Record<string, number> becomes {'*': 'n'}.
      const [others] = checker.getIndexInfosOfType(type)
      if (others) record['*'] = formOf(others.type)
      for (const field of type.getProperties()) {
        const form = formOf(checker.getTypeOfSymbol(field))
        if (form !== '*') record[field.name] = form
      }
      return place
    }

    const forms: Record<string, string> = {}
    for (const one of checker.getTypeOfSymbol(all).getProperties()) {
      if (!isWanted(one.name)) continue
      const type = checker.getTypeOfSymbol(one)
      // A method is described by what it returns, a plain property by its own type.
      const said = formOf(type.getCallSignatures()[0]?.getReturnType() ?? type)
      // Elsewhere `?` is a mark before another form, so an answer that is nothing at all gets a
      // sign of its own.
      const form = said === '?' ? '.' : said
      const isUsual = part === 'robot' && form === 'n' // what most of its calls give
      if (!isUsual && !/^[?-]?\*$/.test(form)) forms[one.name] = form
    }
    return { forms, records }
  }
}
