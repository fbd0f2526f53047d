import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { loadable } from '@/kit/loaded'
import { SceneModelStore } from '@/link/installation/scene-models'
import { getRobotProxy } from '@/link/sdk/sdk'
import { $service } from '@/link/api/service'
import { readWaypoint } from '@/link/program/waypoints'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { waypointApi } from '@/shared/paths'
import { state } from '@/store'
import { backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'
import { pathOverlays, trajectoryPath, type Path } from './overlays'
import { linesOf, stopsOf, type Controller, type WaypointNode } from './path-preview'

export interface ProgramDocument {
  wayPointsList?: { program: string; points: readonly WaypointNode[] }
  /** The open tab of the program: "second" shows graphics. */
  activeName?: string
}

/** The path of the open program. The backend tells that of its tree; that of a document is worked out here. */
export function usePathOverlays(document: Readonly<ProgramDocument>) {
  const preview = shallowRef<Path>({ points: [], lines: [] })
  const isAsked = () => !backendSupportProgramTree.value && document.activeName === 'second'

  const path = loadable(async (signal) => {
    const stops = await stopsOf(document.wayPointsList?.points ?? [], await waypointReader())
    const show = (lines: Path['lines']) => {
      signal.throwIfAborted()
      preview.value = { points: stops.map(({ pose }) => pose), lines }
    }
    show([]) // the lines take much longer
    show(await linesOf(stops, await controller()))
  })
  watch(
    [
      () => isAsked() && JSON.stringify(document.wayPointsList),
      () => state.data.isTempProgram, // saved or changed: waypoints may have been taught anew
    ],
    () => (isAsked() ? path.reload() : path.cancel()),
    { immediate: true },
  )
  onScopeDispose(path.cancel)

  return computed(() =>
    backendSupportProgramTree.value
      ? pathOverlays(trajectoryPath(SceneModelStore.wayPointDataList), false)
      : pathOverlays(preview.value, true),
  )
}

const algorithm = () => getRobotProxy().getRobotAlgorithm()

const controller = async (): Promise<Controller> => ({
  tool: await getRobotProxy()
    .getRobotConfig()
    .getTcpOffset()
    .catch(() => NO_OFFSET),
  pathMovej: (...way) => algorithm().pathMovej(...way),
  forwardKinematics: (joints) => algorithm().forwardKinematics(joints),
})

/** Newer backends give all waypoints at once. */
async function waypointReader() {
  const all = has.waypointsInBulk
    ? await $service(waypointApi.waypointGetBulk, 'post', { names: [] }).catch(() => undefined)
    : undefined
  return async (name: string) =>
    all?.[name] ?? (await readWaypoint(name, 60_000).catch(() => undefined))
}
