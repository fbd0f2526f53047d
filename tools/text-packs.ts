import type { RowFiles } from './text-columns.ts'

/** A source as the build sees it; paths begin with "/src/". */
export interface Source {
  code: string
  imports: string[]
  lazyImports: string[]
}

export const START = 'start'
export const COMMON_FILE = '/src/texts/common/texts.ts'
const ENTRY = '/src/start/main.ts'

/** Files of the start's room that are loaded late and gather a pack's records by pattern. */
const FINDERS: Record<string, string> = {
  '/src/start/nodes.ts': 'nodes',
  '/src/start/installation.ts': 'screens/installation',
}

/** Rows are loaded in packs: one for each screen and plug-in, a few for large rooms, and the start's. */
export const packOf = (file: string) =>
  FINDERS[file] ??
  /^\/src\/((?:screens|plugins)\/[^/]+|nodes|program|files|texts\/common)\//.exec(file)?.[1] ??
  START

/** Every quoted text. Any quote may open one, so a stray apostrophe hides nothing. */
const quoted = (code: string) =>
  [...code.matchAll(/(?=(['"`])((?:(?!\1)[^\\\n]|\\.)*)\1)/g)].map(([, , text]) =>
    text.replace(/\\(.)/g, (_, mark) => (mark === 'n' ? '\n' : mark)),
  )

/**
 * The keys of each pack: its own rows, and those of the code that runs with it. So a page's title
 * or a service's message is there from the start, while the rest of that screen's rows wait.
 */
export function packKeys(files: RowFiles, sources: Map<string, Source>, packs: string[]) {
  const named = new Map([...sources].map(([file, { code }]) => [file, quoted(code)]))
  const everNamed = new Set([...named.values()].flat())

  /** A key that no code names is put together at run time, by the code beside its row. */
  function composedBeside(file: string): string[] {
    const folder = file.slice(0, file.lastIndexOf('/'))
    const rows = files[`${folder}/texts.ts`]
    if (rows) return Object.keys(rows).filter((key) => !everNamed.has(key))
    return folder ? composedBeside(folder) : []
  }

  function keysOf(pack: string, firstFiles: string[]) {
    const reached = new Set(firstFiles)
    for (const file of reached) {
      const { imports = [], lazyImports = [] } = sources.get(file) ?? {}
      const withoutPack = lazyImports.filter((lazy) => packOf(lazy) === START)
      for (const next of [...imports, ...withoutPack]) reached.add(next)
    }
    const own = Object.keys(files).filter((file) => packOf(file) === pack)
    return new Set([
      ...own.flatMap((file) => Object.keys(files[file])),
      ...[...reached].flatMap((file) => [...(named.get(file) ?? []), ...composedBeside(file)]),
    ])
  }

  const atStart = keysOf(START, [ENTRY])
  const keys = new Map([[START, atStart]])
  for (const pack of packs) {
    const code = [...sources.keys()].filter((file) => packOf(file) === pack)
    keys.set(pack, new Set([...keysOf(pack, code)].filter((key) => !atStart.has(key))))
  }
  return keys
}
