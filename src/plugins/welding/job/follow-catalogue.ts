import { onScopeDispose, watch } from 'vue'
import { inBackground } from '@/link/connection/connection'
import { holdDocument } from '@/program/document/held'
import { awaited } from '@/program/turns'
import { catalogue, type Catalogue } from '../crafts/catalogue'
import { resolveEdited } from '../seams/resolve'
import { programming } from './current'
import { openedJob, resolveJob, seams } from './job'
import { logWelding } from './log'

function bindProgrammed(known: Catalogue) {
  logWelding(`焊接工艺列表 ${JSON.stringify(known.crafts)}`)
  logWelding(`多层多道工艺列表 ${JSON.stringify(known.sets)}`)
  logWelding(`运动参数 ${JSON.stringify(known.motion)}`)
  const now = programming.value
  if (now) programming.value = { ...now, seam: resolveEdited(now.seam, known) }
}

/** Play and Save wait for it, so that no run begins with a craft as it was. */
async function bindStored() {
  if (catalogue.loading) {
    logWelding('获取工艺参数')
    await catalogue.settled()
  }
  await resolveJob(() => catalogue.value)
}

/** Keeps the seams bound to the catalogue, also if the Welding screen is never shown. */
export function followCatalogue() {
  logWelding('Program created')
  onScopeDispose(() => logWelding('Program destroyed'))
  inBackground(holdDocument())
  onScopeDispose(catalogue.follow())
  watch(openedJob, (job) => job && logWelding(`切换工程文件 id ${job}`), { immediate: true })
  watch(() => catalogue.value, bindProgrammed, { flush: 'sync', immediate: true })
  watch([seams, () => catalogue.loading], () => inBackground(awaited(bindStored())), {
    immediate: true,
  })
}
