import { shallowReactive, watch } from 'vue'
import { useScope } from '@/kit/scope'
import { inBackground, during, currentConnection } from '@/link/connection/connection'
import { $service } from '@/link/api/service'
import { getRobotProxy } from '@/link/sdk/sdk'
import { listen } from '@/link/sdk/topics'
import { externalAxisApi } from '@/shared/paths'
import type { ExternalAxisGroup, ExternalAxisRecord } from '@/shared/wire/installation'
import { state } from '@/store'
import { has } from '@/store/has'

/** The axes beside the arm. Empty until they are known, and as soon as the link is lost. */
export const externalAxes = shallowReactive({
  /** The controller's, in its order. */
  names: [] as string[],
  /** As they are installed. The first holds all. */
  groups: [] as ExternalAxisGroup[],
  /** In the controller's order, in m or rad; perhaps more than it has axes. */
  positions: [] as number[],
})

const forget = () => Object.assign(externalAxes, { names: [], groups: [], positions: [] })

/** Some backends send the type as text. */
const typed = (axis: ExternalAxisRecord) => ({ ...axis, type: Number(axis.type) as 0 | 1 })

async function read() {
  const line = currentConnection()
  const names = await during(line, getRobotProxy().getAxisNames())
  if (names.length) {
    const groups = await $service(externalAxisApi.queryAll, 'get', undefined, line)
    externalAxes.groups = groups.map((group) => ({ ...group, children: group.children.map(typed) }))
  }
  externalAxes.names = names
}

/** Axes that rest wake nobody. */
function hear(positions: number[]) {
  if (String(positions) !== String(externalAxes.positions)) externalAxes.positions = positions
}

/** Keeps `externalAxes` true while the screen is shown. Where they stood before is no place to start from. */
export function useExternalAxes() {
  useScope().own(() =>
    watch(
      () => has.externalAxes && state.ipConnect.bothWsRes,
      (isThere, _was, whenOver) => {
        if (!isThere) return forget()
        inBackground(read())
        const stop = listen('axis_actual_positions', hear)
        whenOver(() => {
          stop()
          externalAxes.positions = []
        })
      },
      { immediate: true },
    ),
  )
}
