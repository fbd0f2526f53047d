import { kindOfStored } from './kinds'
import type { WeldSeam } from './stored'

/** The values of the Welding node that hold its seams. */
export interface SeamValues {
  /** JSON text: each seam under its name. */
  projects: string
  project_names: string[]
  project_selected: boolean[]
}

type SeamsByName = Record<string, WeldSeam>

// The text of a large job has megabytes, and is read for every verdict.
let last: { text: string; seams: SeamsByName } = { text: '', seams: {} }

function parsed(text: string): SeamsByName {
  try {
    return Object(JSON.parse(text))
  } catch {
    return {}
  }
}

/** In the order of the names, and selected as the vector says. A name without a seam is passed over. */
export function transformProToData(values: SeamValues): WeldSeam[] {
  if (values.projects !== last.text)
    last = { text: values.projects, seams: parsed(values.projects) }
  return values.project_names.flatMap((name, index) => {
    const seam = last.seams[name]
    if (!Array.isArray(seam?.nodes)) return []
    const isChecked = !!values.project_selected[index]
    return seam.isChecked === isChecked && seam.name === name ? seam : { ...seam, name, isChecked }
  })
}

// Seams are replaced, never changed, so an edit writes anew only those that it has touched.
const entries = new WeakMap<WeldSeam, string>()

function entryOf(seam: WeldSeam) {
  if (!entries.has(seam)) entries.set(seam, `${JSON.stringify(seam.name)}:${JSON.stringify(seam)}`)
  return entries.get(seam)!
}

export function transformDataToPro(seams: readonly WeldSeam[]): SeamValues {
  const byName = Object.fromEntries(seams.map((seam) => [seam.name, seam]))
  last = { text: `{${seams.map(entryOf).join()}}`, seams: byName }
  return {
    projects: last.text,
    project_names: seams.map(({ name }) => name),
    project_selected: seams.map(({ isChecked }) => isChecked),
  }
}

export const isSeamInError = ({ isError, nodes }: WeldSeam) =>
  !!isError || nodes.some((node) => !kindOfStored(node.node_type))

/** Something is selected, and all of that can be welded. */
export function isJobComplete(seams: readonly WeldSeam[]) {
  const selected = seams.filter(({ isChecked }) => isChecked)
  return selected.length > 0 && !selected.some(isSeamInError)
}
