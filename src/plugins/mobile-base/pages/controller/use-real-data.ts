import { shallowReactive, watch } from 'vue'
import { notify } from '@/kit/notify'
import { useScope } from '@/kit/scope'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { lowLevelOf, NO_REAL_DATA, realDataIn, type RealData } from './real-data'
import { agvSocket } from './socket'

/** Whether records come and are heeded. Otherwise the page keeps showing the last one, if there is one. */
export const isLive = () => state.data.agvIsConnect && agvSocket.isLive
export const hasRecord = () => !!state.data.agvWsRealTimeData

/** Follows the live record while the base is linked. A part of the page is drawn again only for the values that it shows. */
export function useRealData(): Readonly<RealData> {
  const data = shallowReactive({ ...NO_REAL_DATA })
  useScope().own(() =>
    watch(
      () => state.data.agvWsRealTimeData,
      (record) => state.data.agvIsConnect && Object.assign(data, realDataIn(record)),
      { immediate: true },
    ),
  )
  return data
}

const DISMISSED = { 15: 'agvLow15Close', 30: 'agvLow30Close' } as const

/** The notice stays until the operator dismisses it, the other level replaces it, or the page is left. */
export function useBatteryNotice(data: RealData) {
  function levelToTell() {
    const level = state.data.agvIsConnect && lowLevelOf(data)
    return level && !state.data[DISMISSED[level]] ? level : undefined
  }
  const show = (level: 15 | 30) =>
    notify(
      {
        title: t('AMR Controller'),
        text: `${t('agv_ts_np.robot_battery_below')}${level}%`,
        icon: 'agv',
        whenDismissed: () => dispatch(`data/${DISMISSED[level]}`, true),
      },
      0,
    )

  useScope().own(() => {
    let close = () => {}
    const stop = watch(
      levelToTell,
      (level) => {
        if (!level) return
        close()
        close = show(level)
      },
      { immediate: true },
    )
    return () => {
      stop()
      close()
    }
  })
}
