import { useScope } from '@/kit/scope'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods, type StationPickParams } from '@/host/methods'
import type { AgvMapStation } from '@/shared/wire/mobile-base'
import { fits, text } from '@/shared/wire/shape'

/** The host may know no more of a station than its name. */
export type PickedStation = Pick<AgvMapStation, 'name'> & Partial<AgvMapStation>

type Answer = { singleStationData?: unknown; multipleStationData?: unknown } | null | undefined

const isStation = (value: unknown): value is PickedStation =>
  fits<{ name: string }>(value, { name: text })

/**
 * Lets the operator pick on the map of the steering edition's host. The pick belongs to the form that has asked, and is
 * dropped once that is no longer shown. Call it in `setup`.
 */
export function useHostPicker() {
  let stopHearing = () => {}
  useScope().own(() => () => stopHearing())

  function open(params: StationPickParams, hear: (answer: Answer) => unknown, replies = false) {
    stopHearing()
    stopHearing = JsBridge.registerMethod('selectStationOnMap', hear, { replies })
    JsBridgeMethods.selectStationOnMap(params).catch(() => {}) // only the pick counts
  }

  return {
    pickStation(
      source: Exclude<StationPickParams['source'], 8>,
      chosen: object | null,
      take: (station: PickedStation) => unknown,
    ) {
      open({ source, type: 1, singleStationData: chosen, multipleStationData: null }, (answer) => {
        if (isStation(answer?.singleStationData)) take(answer.singleStationData)
      })
    },

    pickRoute(chosen: object[], take: (route: PickedStation[]) => unknown) {
      function hear(answer: Answer) {
        const route = answer?.multipleStationData
        if (Array.isArray(route)) take(route.filter(isStation))
        return null
      }
      open({ source: 8, singleStationData: null, multipleStationData: chosen }, hear, true)
    },
  }
}
