import { readdirSync } from 'node:fs'
import type { Fields, Values } from '@/program/model/fields'
import type { Kind } from '@/program/model/kind'
import { addKinds } from '@/program/model/kinds'
import type { Box } from './box'
import type { RowFiles } from '../tools/text-columns'

/** What a node's script is written with. */
export interface ScriptWriter {
  line(code: string): void
}

/** A kind's side in the box: `src/nodes/<kind>/box.ts`. */
export interface InBox<F extends Fields = Fields> {
  script?(values: Readonly<Values<F>>, lua: ScriptWriter): void
  /** Typed by `NodeFunctions`, and made at each boot. They change the tree by `box.tree.edit`. */
  functions?(box: Box): Partial<NodeFunctions>
}

export const inBox = <F extends Fields>(kind: Kind<F>, side: InBox<F>) => ({ kind, ...side })

const SOURCE = new URL('../src/', import.meta.url)
const NODES = /^(plugins\/[^/]+\/)?nodes\//
/** With the rows that the kinds share with others. */
const TEXTS =
  /^((plugins\/[^/]+\/)?nodes\/.*|plugins\/[^/]+\/|program\/|texts\/(common\/)?)texts\.ts$/

const sides = new Map<Kind, InBox>()

/** What titles are made of. */
export const rowsOfKinds: RowFiles = {}

export const sideInBox = (kind: Kind | undefined) => kind && sides.get(kind)
export const allSidesInBox = () => [...sides.values()]

let finding: Promise<void> | undefined

/** Each folder of `src/nodes` and of a plug-in's `nodes` is a kind; no list names them. */
export const findKinds = () => (finding ??= find())

async function find() {
  const files = readdirSync(SOURCE, { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll('\\', '/'))
    .sort()
  const ofKinds = (name: string) =>
    files.filter((file) => NODES.test(file) && file.replace(NODES, '').split('/')[1] === name)
  const texts = files.filter((file) => TEXTS.test(file))

  const [kinds, found, rows] = await Promise.all([
    load<Kind>(ofKinds('kind.ts')),
    load<InBox & { kind: Kind }>(ofKinds('box.ts')),
    load<RowFiles[string]>(texts),
  ])
  addKinds(kinds)
  for (const side of found) sides.set(side.kind, side)
  for (const [place, file] of texts.entries()) rowsOfKinds[file] = rows[place]
}

const load = <Export>(files: string[]) =>
  Promise.all(
    files.map(async (name) => {
      const file: { default?: Export } = await import(new URL(name, SOURCE).href)
      if (!file.default) throw new Error(`src/${name} has no default export`)
      return file.default
    }),
  )
