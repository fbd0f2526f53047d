import path from 'node:path/posix'

export const ROOMS =
  'shared texts store host kit link robot3d program files shell nodes screens plugins start'.split(
    ' ',
  )

/** Files that the simulated box loads too. */
const PURE =
  /^shared\/|^program\/model\/|(^|\/)nodes\/.*\/kind(\.ts)?$|^plugins\/welding\/seams\/(config|kinds)(\.ts)?$/
/** A kind's side in the simulated box. */
const IN_BOX = /(^|\/)nodes\/(.*\/)?box(\.ts$|$|\/)/
/** A program may be called `document` too: of the browser's, only its usual members are told. */
const BROWSER =
  /\b(window|navigator|localStorage|sessionStorage|globalThis\.document)\.\w|(?<![\w.])(document\.(body|title|cookie|documentElement|createElement|querySelector|getElement|addEventListener)|location\.(href|host|origin|hash|search|reload))/

const roomOf = (file: string) => file.split('/')[0]
const screenOf = (file: string) => /^screens\/([^/]+)\//.exec(file)?.[1]

/** What a source imports by name or by pattern. Types count for the rooms, but load nothing. */
function importsOf(source: string) {
  const named = source.matchAll(
    /(?:(?:import|export) (type )?[^'(]*?from |import ?\(?)'([^']+)'|import\.meta\.glob(?:<[^']*>)?\(\s*(\[[^\]]*\]|'[^']+')/g,
  )
  return [...named].flatMap(([, type, name, patterns]) => {
    const names = name ? [name] : [...patterns.matchAll(/'([^'!][^']*)'/g)].map(([, one]) => one)
    return names.flatMap(spread).map((used) => ({ used, isType: !!type }))
  })
}

/** "a/{b,c}" stands for "a/b" and "a/c". */
function spread(pattern: string): string[] {
  const [braces, choices] = /\{([^{}]*)\}/.exec(pattern) ?? []
  if (!braces) return [pattern]
  return choices!.split(',').flatMap((choice) => spread(pattern.replace(braces, choice)))
}

/** The used file's place under `src`; nothing for a package. */
function targetOf(file: string, used: string) {
  if (/^(@|\/src)\//.test(used)) return used.replace(/^(@|\/src)\//, '')
  if (used.startsWith('.')) return path.join(path.dirname(file), used)
}

function faultOf(file: string, used: string, isType: boolean) {
  const target = targetOf(file, used)
  const isTest = file.endsWith('.test.ts')
  const mustBePure = PURE.test(file) && !isTest && !isType
  if (used.startsWith('@box/')) return !isTest && !IN_BOX.test(file) && 'which is outside the page'
  if (used.startsWith('node:')) return !isTest && !IN_BOX.test(file) && 'which no browser has'
  if (!target) return mustBePure && used.startsWith('vue') && 'but the box loads it too'
  if (target.startsWith('../')) return !isTest && !IN_BOX.test(file) && 'which is outside the page'
  if (target.endsWith('**/texts.ts')) return // the build gathers them; the page never loads this

  const [from, to] = [file, target].map(roomOf)
  if (!ROOMS.includes(to)) return 'which names no room'
  if (ROOMS.indexOf(to) > ROOMS.indexOf(from) && !isTest) return 'a later room'
  if (from !== to && used.startsWith('.')) return 'another room, without "@/"'
  if (screenOf(file) && screenOf(target) && screenOf(file) !== screenOf(target))
    return 'another screen'
  if (IN_BOX.test(target) && !IN_BOX.test(file) && !isTest) return 'which is for the box alone'
  const isHelperOfKind = /(^|\/)nodes\//.test(target) && !target.endsWith('.vue')
  if (mustBePure && !PURE.test(target) && !isHelperOfKind) return 'but the box loads it too'
}

/** How a file of `src` breaks the order of the rooms. */
export function roomFaults(file: string, source: string) {
  const faults = importsOf(source).flatMap(({ used, isType }) => {
    const fault = faultOf(file, used, isType)
    return fault ? [`src/${file} uses ${used}, ${fault}`] : []
  })
  if (PURE.test(file) && BROWSER.test(source))
    faults.push(`src/${file} uses the browser, but the box loads it too`)
  return faults
}
