import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { awaited } from '@/program/turns'
import { weldingSeamNameApi } from '@/shared/paths/welding'
import { newUuid } from '@/shared/program/vuro-program'
import { emit } from '@/store/bus'
import { catalogue } from '../crafts/catalogue'
import { faultOfSeam, withStartsSettled } from '../seams/checks'
import { transformSchemaToBackend, transformSchemaToFrontend } from '../seams/convert'
import type { EditSeam } from '../seams/edited'
import { resolveEdited } from '../seams/resolve'
import { clearSeams, currentNodeIndex, programming, viewSeam } from './current'
import { readLaserDefaults } from './defaults'
import { openedJob, seams, storeSeams } from './job'
import { logWelding } from './log'

// Programming a seam: New or Edit, then Confirm or Cancel.

function begin(seam: EditSeam, storedName?: string) {
  programming.value = {
    id: newUuid(),
    seam: resolveEdited(seam, catalogue.value),
    storedName,
    isEdited: false,
  }
  currentNodeIndex.value = seam.nodes.length - 1
  readLaserDefaults()
}

/** Empty if the box doesn't answer: the operator can type one. */
function getNewSeamName(names: string[]) {
  const options = { silent: true, timeout: 3000 }
  return $service(weldingSeamNameApi.getNewSeamName, 'post', { names }, options).then(
    (name) => name ?? '',
    () => '',
  )
}

/**
 * False: the program holds no job, another program or seam was opened meanwhile, or it may not be edited. With
 * `mayClearJob` all other seams go when it begins, if that is still true then.
 */
export async function newSeam(mayClearJob?: () => boolean) {
  const job = openedJob.value
  const isFree = () => !!job && job === openedJob.value && !programming.value
  if (!isFree()) return false
  logWelding('创建工程')
  const name = await getNewSeamName(mayClearJob ? [] : seams.value.map((seam) => seam.name))
  if (!isFree()) return false
  if (mayClearJob && !(await clearSeams({ when: () => isFree() && mayClearJob() }))) return false
  begin({ name, isChecked: true, nodes: [], shared_parameters: null, globalPoints: [] })
  emit('welding_disableRollback')
  return true
}

export function editSeam(name: string) {
  const seam = seams.value.find((one) => one.name === name)
  if (!seam || programming.value) return
  logWelding(`编辑焊缝: ${name}`)
  viewSeam(name)
  begin(transformSchemaToFrontend(seam), name)
}

/** Only Confirm checks the name. A new one is an edit: the box knows a stopped seam by its name. */
export function renameSeam(name: string) {
  const now = programming.value
  if (!now || name === now.seam.name) return
  logWelding(`修改焊缝名称 ${name}`)
  programming.value = { ...now, seam: { ...now.seam, name }, isEdited: true }
}

export function cancelProgramming() {
  if (!programming.value) return
  logWelding('取消编程')
  programming.value = undefined
  currentNodeIndex.value = -1
}

/**
 * What comes of teaching a node. "refused": its kind may not stand there, or no seam is programmed. "failed": something
 * is missing, which was told.
 */
export type Teaching = 'added' | 'refused' | 'failed'
const teaching = new Set<Promise<Teaching>>()

/** Confirm waits for a node that is being taught. */
export function noteTeaching(node: Promise<Teaching>) {
  const end = () => teaching.delete(node)
  teaching.add(node)
  node.then(end, end)
  return node
}

async function checkAndStore() {
  while (teaching.size) if ((await Promise.all(teaching)).includes('failed')) return false
  if (!programming.value?.seam.nodes.length) return false
  const { seam, storedName, isEdited } = programming.value
  const otherNames = seams.value.map(({ name }) => name).filter((name) => name !== storedName)
  const fault = faultOfSeam(seam, otherNames)
  if (fault) {
    toast(fault, 'error', 5000)
    return false
  }

  const stored = transformSchemaToBackend(withStartsSettled(seam))
  const isStored = await storeSeams('Confirm seam.', (now) => {
    const index = now.findIndex(({ name }) => name === storedName)
    return index < 0 ? [...now, stored] : now.with(index, stored)
  })
  if (!isStored) return false
  logWelding(`确认工程 ${JSON.stringify(stored)}`)
  programming.value = undefined
  viewSeam(seam.name)
  if (isEdited) emit('welding_disableRollback')
  return true
}

let confirming: Promise<boolean> | undefined

/** Stores the seam and ends programming. False: it wasn't stored, and the operator was told why. */
export const confirmSeam = () =>
  (confirming ??= awaited(checkAndStore()).finally(() => (confirming = undefined)))
