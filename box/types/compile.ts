/*
 * Turns the first interface of `types/declared.ts` into plain data that can be checked against
 * without the compiler. `compileTypes` opens a program over the box's own sources and hands the
 * type of each field to a describer, which tries `plain` first and leaves the rest to `composed`,
 * which calls back into it. One map of types already met serves the whole run, so types that
 * contain themselves end as cycles.
 */
import path from 'node:path'
import ts from 'typescript'
import type { Type, Types } from './declared'

const ANY: Type = { is: 'any' }
const { TypeFlags } = ts

/** Asks the compiler what `Declared` says, with all that the subjects add. `sources`: the files that it read. */
export function compileTypes(boxFolder: string) {
  const program = openProgram(boxFolder)
  const checker = program.getTypeChecker()
  const file = program.getSourceFile(path.join(boxFolder, 'types/declared.ts'))!
  const declared = checker.getTypeAtLocation(file.statements.find(ts.isInterfaceDeclaration)!)
  const describe = describer(checker)
  // Only under `sdk` do functions keep what they give, which `checkCalls` follows from call to
  // call.
  const types = declared
    .getProperties()
    .map((field) => [field.name, describe(checker.getTypeOfSymbol(field), field.name === 'sdk')])
  return {
    types: Object.fromEntries(types) as Types,
    sources: program.getSourceFiles().map(({ fileName }) => fileName),
  }
}

/** Without the types of packages, which take most of the time and say nothing about the wire. */
function openProgram(boxFolder: string) {
  const { config } = ts.readConfigFile(path.join(boxFolder, 'tsconfig.json'), ts.sys.readFile)
  const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, boxFolder)
  const host = ts.createCompilerHost(options)
  const { fileExists } = host
  // Imports from packages then stay unresolved, and their types come out as ANY.
  host.fileExists = (file) => !file.includes('/node_modules/') && fileExists(file)
  const sources = fileNames.filter((name) => !name.endsWith('.test.ts'))
  return ts.createProgram(sources, { ...options, types: [] }, host)
}

function describer(checker: ts.TypeChecker) {
  const known = new Map<ts.Type, Type>()

  /** `isChained`: what its functions give is called in turn. */
  function describe(type: ts.Type, isChained = false): Type {
    if (!known.has(type)) {
      // A copy, as it is filled in place: a record with a field of its own type meets this object
      // while it still says 'any', and sees it become the record afterwards.
      const described = { ...ANY }
      known.set(type, described) // first, since it may contain itself
      Object.assign(described, plain(type) ?? composed(type, isChained))
    }
    return known.get(type)!
  }

  // Literals go first, since 'on' also carries a StringLike flag and would widen to any string.
  // `boolean` passes through to `composed`, as the union of true and false.
  function plain(type: ts.Type): Type | undefined {
    const { flags } = type
    if (type.isStringLiteral() || type.isNumberLiteral()) return { is: 'value', value: type.value }
    if (flags & TypeFlags.BooleanLiteral) {
      return { is: 'value', value: checker.typeToString(type) === 'true' }
    }
    if (flags & TypeFlags.Null) return { is: 'value', value: null }
    if (flags & TypeFlags.VoidLike) return { is: 'value', value: undefined }
    if (flags & TypeFlags.StringLike) return { is: 'string' }
    if (flags & TypeFlags.NumberLike) return { is: 'number' }
    if (!(flags & TypeFlags.StructuredType)) return ANY
  }

  function composed(type: ts.Type, isChained: boolean): Type {
    const all = (types: readonly ts.Type[]) => types.map((one) => describe(one))
    const items = () => all(checker.getTypeArguments(type as ts.TypeReference))
    if (type.isUnion()) return { is: 'union', of: all(type.types) }
    if (checker.isArrayType(type)) return { is: 'list', of: items()[0] }
    if (checker.isTupleType(type)) {
      // With a rest element the positions are lost: `[string, ...number[]]` becomes a list of
      // string or number.
      const isOpen = (type as ts.TupleTypeReference).target.combinedFlags & ts.ElementFlags.Variable
      return isOpen
        ? { is: 'list', of: { is: 'union', of: items() } }
        : { is: 'tuple', of: items() }
    }
    const tagged = type.isIntersection() && type.types.map(plain).find(Boolean) // `string & {}`
    if (tagged) return tagged
    if (type.symbol?.name === 'Promise') return ANY

    // Of overloads only the first signature counts.
    const [call] = type.getCallSignatures()
    if (call) {
      const takes = all(call.parameters.map((_, place) => call.getTypeParameterAtPosition(place)))
      return {
        is: 'function',
        takes,
        gives: isChained ? describe(call.getReturnType(), true) : undefined,
      }
    }
    const fields = type
      .getProperties()
      .map((field) => [field.name, describe(checker.getTypeOfSymbol(field), isChained)] as const)
    // What `fields` doesn't name is checked against this; a string index goes before a number
    // index.
    const others = type.getStringIndexType() ?? type.getNumberIndexType()
    return { is: 'record', fields: new Map(fields), others: others && describe(others) }
  }

  return describe
}
