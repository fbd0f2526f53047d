import { runnerImport, type Plugin } from 'vite'

type Table = Record<string, unknown>

const FILES = ['index', 'welding'].map((name) => `./src/shared/paths/${name}.ts`)
const IMPORT = /import\s*\{([^}]*)\}\s*from\s*['"]@\/shared\/paths(?:\/[\w-]+)?['"]/g

/**
 * Puts a path into the place that asks it. A bundler keeps or drops such a table as a whole: the first load would hold
 * the paths of every page.
 */
export function inlinePaths(): Plugin {
  const tables: Record<string, Table> = {}
  return {
    name: 'inline-paths',
    apply: 'build',
    async buildStart() {
      const files = FILES.map((file) => runnerImport<Record<string, Table>>(file))
      for (const { module } of await Promise.all(files)) Object.assign(tables, module)
    },
    transform(code) {
      const known = new Map(
        [...code.matchAll(IMPORT)].flatMap(([, names]) =>
          [...names.matchAll(/(\w+)(?:\s+as\s+(\w+))?/g)].map(
            ([, name, own = name]) => [own, tables[name]] as const,
          ),
        ),
      )
      if (!known.size) return
      const use = new RegExp(`(?<![.\\w$])(${[...known.keys()].join('|')})\\.(\\w+)`, 'g')
      return code.replace(use, (whole, table, name) => {
        const path = known.get(table)?.[name]
        return typeof path === 'string' ? JSON.stringify(path) : whole
      })
    },
  }
}
