import { computed } from 'vue'
import { amendDocument, editDocument, type EditOptions } from '@/program/document/edit'
import { held, nodes } from '@/program/document/held'
import type { Draft } from '@/program/model/draft'
import { everyNode } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { emit } from '@/store/bus'
import type { Catalogue } from '../crafts/catalogue'
import welding from '../nodes/welding/kind'
import { transformDataToPro, transformProToData } from '../seams/config'
import { resolveStored } from '../seams/resolve'
import type { WeldSeam } from '../seams/stored'
import { logWelding } from './log'

// The job as the open program has it: its Welding node is the only truth. All of this works with no screen shown.

declare global {
  interface BusEvents {
    /** The job will take another way than the one on which it was stopped. */
    welding_disableRollback: undefined
  }
}

const findJob = (all: ProgramNode[]) =>
  everyNode(all).find(({ labelName }) => labelName === welding.type.document)

const seamsOf = (node: ProgramNode) => transformProToData(valuesOf(node, welding))

/** Nothing until the records of the kinds are there: no value can be read without them. */
const jobNode = computed(() => (held.value.count ? findJob(nodes()) : undefined))

/** Changes when a program is opened or made. */
export const openedJob = computed(() => jobNode.value && `${held.value.count} ${jobNode.value.id}`)

/** In the order in which they are welded. */
export const seams = computed(() => (jobNode.value ? seamsOf(jobNode.value) : []))

/** Off: a run is a simulation. */
export const isWelderOn = computed(
  () => !!jobNode.value && valuesOf(jobNode.value, welding).run_mode === 'Common',
)

const LOGGED_LENGTH = 2000 // of the megabytes that a large job has

function write(draft: Draft, node: ProgramNode, all: WeldSeam[], isOn?: boolean) {
  const staysOn = valuesOf(node, welding).run_mode === 'Common'
  const values = { ...transformDataToPro(all), run_mode: (isOn ?? staysOn) ? 'Common' : 'Sim' }
  draft.store(node.id, values)
  const logged = { ...values, projects: values.projects.slice(0, LOGGED_LENGTH) }
  logWelding(`保存工程Pro文件 ${JSON.stringify(logged)}`)
}

/** One edit of the document. False: it was refused, or the program holds no job. */
async function editJob(
  reason: string,
  change: (draft: Draft, node: ProgramNode) => void,
  options?: EditOptions,
) {
  let isDone = false
  const edit = (draft: Draft) => {
    const node = findJob(draft.nodes)
    if (node) change(draft, node)
    isDone = !!node
  }
  await editDocument(reason, edit, options)
  return isDone
}

type Change = (now: WeldSeam[]) => WeldSeam[]

/** `change` gets the seams as they are when its turn has come. */
export const storeSeams = (reason: string, change: Change, options?: EditOptions) =>
  editJob(reason, (draft, node) => write(draft, node, change(seamsOf(node))), options)

/** For all that changes what a run does. */
export async function changeSeams(reason: string, change: Change, options?: EditOptions) {
  const isDone = await storeSeams(reason, change, options)
  if (isDone) emit('welding_disableRollback')
  return isDone
}

export const switchWelder = (isOn: boolean) =>
  editJob('Welder switch.', (draft, node) => write(draft, node, seamsOf(node), isOn))

export function selectSeams(names: string[], isChecked: boolean) {
  logWelding(`焊缝选中: ${JSON.stringify(names.map((name) => ({ name, isChecked })))}`)
  return changeSeams('Select seams.', (now) =>
    now.map((seam) => (names.includes(seam.name) ? { ...seam, isChecked } : seam)),
  )
}

/** Spares a large job the comparison of all its seams after each edit of one. */
const boundTo = new WeakMap<WeldSeam, Catalogue>()

/** Writes only what differs, by the catalogue as it is known when the turn has come. */
export const resolveJob = (catalogue: () => Catalogue) =>
  amendDocument((draft) => {
    const [node, known] = [findJob(draft.nodes), catalogue()]
    if (!node) return
    const before = seamsOf(node)
    const after = before.map((seam) =>
      boundTo.get(seam) === known ? seam : resolveStored(seam, known),
    )
    for (const seam of after) boundTo.set(seam, known)
    if (after.some((seam, index) => seam !== before[index])) write(draft, node, after)
  })
