import { readdirSync } from 'node:fs'
import type { Fields, Values } from '@/program/model/fields'
import type { Kind } from '@/program/model/kind'
import { addKinds } from '@/program/model/kinds'
import type { Place } from '@/program/model/outline'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Joints } from '@/shared/wire/robot'
import type { Box } from './box'
import type { Code } from './script/quote'
import type { ScriptWriter } from './script/writer'
import type { Grid } from './subjects/pallets'
import type { Order } from './subjects/ways/order'
import type { RowFiles } from '../tools/text-columns'

/** When a run comes to the nodes of the top level. */
export const STAGES = ['definitions', 'startValues', 'beforeStart', 'threads', 'main'] as const

/** A kind's side in the box: `src/nodes/<kind>/box.ts`. */
export interface InBox<F extends Fields = Fields> {
  /** Writes its Lua, behind its label. It may throw `Incomplete`. */
  script?(values: Readonly<Values<F>>, lua: ScriptWriter): void
  /** The script writes the node's label itself, where the node begins to run. */
  isLabelInside?: boolean
  /** Of a branch: when it is taken. */
  condition?(values: Readonly<Values<F>>, lua: ScriptWriter): Code | string
  stage?: (typeof STAGES)[number]
  /** Of a start point: where the arm stands there, if that is known before the run. `now` is empty out of reach. */
  joints?(
    values: Readonly<Values<F>>,
    box: Box,
    at: Place,
  ): { taught: Joints; now: Joints } | undefined
  /** Of a node that moves the arm: how, for its script and for the path that is drawn. It may throw `Incomplete`. */
  order?(values: Readonly<Values<F>>, lua: ScriptWriter): Order | undefined
  /** For the path that is drawn: the joints through which it leads the arm. It may throw. */
  samples?(values: Readonly<Values<F>>, box: Box): Joints[]
  /** For the path that is drawn: its children run with this feature at each place of a grid. It may throw. */
  places?(values: Readonly<Values<F>>, box: Box): { feature: string; grid: Grid }
  /** The node of the top level that it runs. */
  leadsTo?(values: Readonly<Values<F>>, nodes: readonly ProgramNode[]): ProgramNode | undefined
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
