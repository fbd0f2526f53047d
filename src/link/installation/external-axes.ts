import { shallowRef, watch } from 'vue'
import { useScope } from '@/kit/scope'
import { externalAxisApi } from '@/shared/paths'
import type { ExternalAxisGroup, ExternalAxisRecord } from '@/shared/wire/installation'
import { state } from '@/store'
import { has } from '@/store/has'
import { $service } from '../api/service'
import { getRobotProxy } from '../sdk/sdk'
import { listen } from '../sdk/topics'
import { sharedValue } from './shared-value'

const KINDS: Record<string, ExternalAxisRecord['type']> = { 0: 0, 1: 1 }

/** Some backends send the kind as text. Anything else means that none was chosen. */
const withKind = (axis: ExternalAxisRecord) => ({ ...axis, type: KINDS[String(axis.type)] ?? null })

const isLinked = () => state.ipConnect.bothWsRes
const isThere = () => has.externalAxes && isLinked()

/** As they are installed, whether the controller knows their axes or not. */
export async function readAxisGroups(options: { signal: AbortSignal; silent?: boolean }) {
  const groups = await $service(externalAxisApi.queryAll, 'get', undefined, options)
  return groups.map((group) => ({ ...group, children: group.children.map(withKind) }))
}

const installed = sharedValue(async (options) => {
  const names = isLinked() ? await getRobotProxy().getAxisNames() : []
  return { names, groups: names.length && isThere() ? await readAxisGroups(options) : [] }
})

const positions = shallowRef<number[]>([])
const known = () => (isThere() ? installed.value : undefined)

/** The axes beside the arm. Empty until they are known, and as soon as the link is lost. */
export const externalAxes = {
  get isKnown() {
    return !!known()
  },
  /** The controller's, in its order. */
  get names(): string[] {
    return known()?.names ?? []
  },
  /** As they are installed. The first holds all. */
  get groups(): ExternalAxisGroup[] {
    return known()?.groups ?? []
  },
  /** In the controller's order, in m or rad; perhaps more than it has axes. */
  get positions() {
    return positions.value
  },
  /**
   * An axis by its name, also on a backend that installs none. Nothing while the controller lacks it, or unknown. `all`:
   * where the axes stand, if they were asked.
   */
  named(name: string, all = positions.value) {
    const { names = [], groups = [] } = (isLinked() && installed.value) || {}
    if (!names.includes(name)) return
    const record = groups.flatMap(({ children }) => children).find((axis) => axis.name === name)
    return { type: record?.type ?? null, position: all.at(names.indexOf(name)) }
  },
  /** Who has changed them in the box calls this. */
  reload: installed.reload,
}

/** Axes that rest wake nobody. */
function storePositions(now: number[]) {
  if (String(now) !== String(positions.value)) positions.value = now
}

let listeners = 0

/** Keeps `externalAxes` true while the screen is shown. Where they stood before is no place to start from. */
export function useExternalAxes({ onAnyBackend = false } = {}) {
  useScope().own(() =>
    watch(
      onAnyBackend ? isLinked : isThere,
      (mayAsk, _before, whenOver) => {
        if (!mayAsk) return
        const stops = [installed.follow(), listen('axis_actual_positions', storePositions)]
        listeners++
        whenOver(() => {
          for (const stop of stops) stop()
          if (!--listeners) positions.value = []
        })
      },
      { immediate: true },
    ),
  )
}
