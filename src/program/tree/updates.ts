import { shallowRef } from 'vue'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import { t } from '@/texts'
import { mayEditWhileRunning } from '../may-edit'
import { isSame, type Values } from '../model/fields'
import { kindNamed } from '../model/kinds'
import { nodeDataOf } from '../model/parameters'
import { programNumber } from '../open-tree'
import { markConsistent } from './in-step'
import { holdBack, sendPending } from './pending'
import { ignoreHandled, inTreeTurn, sendVersioned } from './requests'
import { choose, placeOf, refreshFocus, selected } from './selection'

interface Update {
  id: string
  values: Values
  suppressedComment?: string
}

/** What was written and isn't stored yet, the oldest first. The forms show it. */
export const written = shallowRef<readonly Update[]>([])

/** The one that waits for more changes, and who waits for it. */
let growing: { update: Update; waiting: (() => void)[] } | undefined
let isInFlight = false

const forget = (update?: Update) =>
  (written.value = written.value.filter((other) => other !== update))

/** Changes that follow each other closely are one update, and so one undo step. */
export function write(id: string, values: Values) {
  if (growing?.update.id !== id) sendPending()
  const { update: before, waiting = [] } = growing ?? {}
  const update = { id, values: { ...before?.values, ...values } }
  written.value = [...forget(before), update]
  growing = { update, waiting }

  const number = programNumber()
  holdBack((isDue) => {
    growing = undefined
    const sent = number === programNumber() ? sendUnlessFrequent(update, isDue) : Promise.resolve()
    void sent.finally(() => {
      forget(update)
      for (const resolve of waiting) resolve()
    })
  })
  return new Promise<void>((resolve) => waiting.push(resolve))
}

export function comment(id: string, suppressedComment: string) {
  sendPending()
  return send({ id, values: {}, suppressedComment })
}

/** An update that something waits for is never refused: that would go on with the old values. */
async function sendUnlessFrequent(update: Update, isDue: boolean) {
  if (isDue && isInFlight) toast(t('Frequent operations, please try again later!'), 'warning')
  else await send(update)
}

/** All parameters, as they are stored by now, with the changed ones. Nothing when none differs. */
function requestFor({ id, values, suppressedComment }: Update) {
  const node = placeOf(id)?.node
  if (!node) return
  const data = (changes: Values) =>
    nodeDataOf(kindNamed(node.nodeId, 'tree'), node.programNode ?? {}, changes)
  const nodeData = data(values)
  const isCommented =
    suppressedComment !== undefined && suppressedComment !== (node.suppressedComment ?? '')
  if (isCommented || !isSame(nodeData, data({})))
    return { type: 'UPDATE' as const, id, nodeData, suppressedComment }
}

const send = (update: Update) =>
  inTreeTurn(async (isMeant) => {
    if (!requestFor(update) || !(await mayEditWhileRunning())) return
    const request = isMeant() && requestFor(update)
    if (!request) return
    markConsistent(false)
    isInFlight = true
    const reply = await sendVersioned((baseVersion) =>
      $service(programTreeApi.nodeOperation, 'post', { ...request, baseVersion }),
    ).finally(() => {
      isInFlight = false
      forget(update)
    })
    if (!reply) return
    if (selected.value === update.id) choose(reply.focusId)
    void refreshFocus()
  }).catch(ignoreHandled)
