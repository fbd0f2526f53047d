import { computed, defineAsyncComponent, type Component } from 'vue'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import type { Page } from '../../frame/use-page'
import { useForceEstimation } from './force/use-force-estimation'

/** The mass is in kg; the centre of gravity in m, in the flange's frame. */
export interface Estimate {
  mass: number
  cog: number[]
}

/** What each wizard is given. It emits `close`. */
export interface EstimationProps {
  page: Page<unknown>
  /** Into the payload that it was opened for. Gives whether the box took it. */
  store: (estimate: Estimate) => Promise<boolean>
}

export interface Estimation {
  title: string
  /** What it does, or why it isn't offered. */
  text: string
  isOffered: boolean
  wizard?: Component
}

export type Method = 'current' | 'force'

const CurrentLoop = defineAsyncComponent(() => import('./current/CurrentLoop.vue'))

/** The ways to estimate a payload. Call it in `setup`. */
export function useEstimations() {
  const force = useForceEstimation()
  return computed<Record<Method, Estimation>>(() => ({
    current: {
      title: t('Payload Estimation (Current Loop)'),
      text: t('Run estimation trajectory to estimate'),
      isOffered:
        has.payloadByCurrent && state.data.uniqueFunction.isPayloadCalibratedByCurrentEnabled,
      wizard: CurrentLoop,
    },
    force: force.value,
  }))
}
