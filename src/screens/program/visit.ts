/*
 * Keeps the program view in step with the connection: when the editor or the connection changes
 * and the box is connected, the editor is shown anew, and the promise of that showing is kept in
 * `shown`. Reading the move limits and following a trip to a line both wait for it, so neither
 * runs ahead of the program. Leaving the screen may tell the backend to stop calculating a
 * trajectory.
 */
import { onDeactivated, watch, watchEffect } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { review } from '@/program/document/held'
import { editor } from '@/program/editor'
import { programTreeApi, safetyApplyApi } from '@/shared/paths'
import { takeTrip } from '@/shell/navigation/go'
import { dispatch, state } from '@/store'
import { armIsReady, backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'

export const isConnected = () => state.ipConnect.backendWsRes && armIsReady.value

/** The safety settings may have changed since the last visit. */
async function readMoveLimits(shown: Promise<void>) {
  const limits = await $service(safetyApplyApi.getSettingLimits, 'get')
  if (!limits) return
  dispatch('data/robotDefaultUpdate', limits)
  // The new limits are in the store before the wait, so the review that follows can go by them.
  await shown
  review() // a Move may be too fast for them
}

/** What each visit of the screen begins and ends with. `showSelected`: another screen has pointed at a node. */
export function useVisit(showSelected: () => void) {
  const scope = useScope()
  let shown: Promise<void> | undefined

  function begin() {
    if (!isConnected()) return
    shown = editor().show()
    if (!backendSupportProgramTree.value && has.moveLimits) void readMoveLimits(shown)
  }
  scope.own(() => watch([editor, isConnected], begin, { immediate: true }))

  async function pointAt(line: number) {
    // Until a connected start `shown` is undefined, and this wait holds nothing back.
    await shown
    const id = editor().idAt(line)
    if (!id || !(await editor().select(id))) return
    // Climbs from the selected node to the root and unfolds each folded ancestor, as one closed
    // level would still hide the node.
    for (let at = editor().node(id); at?.parentId; at = editor().node(at.parentId))
      if (editor().node(at.parentId)!.isFolded) editor().fold(at.parentId, false)
    showSelected()
  }
  watchEffect(() => {
    const trip = takeTrip('Program')
    if (trip) void pointAt(trip.line)
  })

  onDeactivated(() => {
    if (!backendSupportProgramTree.value || !has.trajectoryPoints || !isConnected()) return
    void $service(programTreeApi.stopTrajectoryCalculation, 'post', undefined, { silent: true })
  })
}
