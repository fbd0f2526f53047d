import { shallowReactive } from 'vue'
import { useHeldKeys } from '@/kit/held-keys'
import { toast } from '@/kit/toast'
import { DEGREE } from '@/shared/formats/numbers'
import type { BaseSpeeds } from '@/shared/wire/mobile-base'
import { state } from '@/store'
import { t } from '@/texts'
import { agvSocket } from '../socket'

const REPEAT = 300 // ms

const speedText = ({ v, w }: BaseSpeeds) => `${v.toFixed(2)} m/s | ${(w / DEGREE).toFixed(2)} °/s`

export const SPEED_LEVELS = [
  { level: 1, v: 0.1, w: 0.1 },
  { level: 2, v: 0.3, w: 0.3 },
  { level: 3, v: 0.6, w: 0.5 },
  { level: 4, v: 1, w: 0.8 },
  { level: 5, v: 1.5, w: 1 },
].map((speeds) => ({ ...speeds, text: speedText(speeds) }))

/** In the order of the pad's two rows, with the signs of their speeds. */
export const JOG_KEYS = [
  { name: 'Drive forward', icon: 'arrow-up', v: 1, w: 0 },
  { name: 'Turn right', icon: 'rotate-right', v: 0, w: -1 },
  { name: 'Turn left', icon: 'rotate-left', v: 0, w: 1 },
  { name: 'Drive backward', icon: 'arrow-down', v: -1, w: 0 },
] as const
export type JogKey = (typeof JOG_KEYS)[number]

/** A stop ends the press, or the base would set off again when that stop is released. */
export const mayDriveBase = () =>
  agvSocket.isOpen &&
  !state.data.isStopPressed &&
  !state.data.agvWsRealTimeData?.runningInfo?.emergencyStop

/** Driving the base by hand. */
export function useJog() {
  /** A level that is chosen during a press counts from the next. */
  let order: BaseSpeeds
  const send = () => agvSocket.sendMoveMsg(order.v, order.w)

  const keys = useHeldKeys<JogKey>({
    after: 0,
    async start(key): Promise<void> {
      const isHeard = await agvSocket.willBeHeard()
      if (keys.held.value !== key) return // the finger was lifted meanwhile
      if (!isHeard) {
        toast(t('The mobile base does not answer, and was not moved.'), 'error', 5000)
        return keys.letGo()
      }
      const { v, w } = SPEED_LEVELS[jog.level - 1]
      order = { v: key.v * v, w: key.w * w }
      send()
    },
    keepAlive: { every: REPEAT, send: () => (agvSocket.isHeard ? send() : keys.letGo()) },
    stop: () => agvSocket.isOpen && agvSocket.stopMoveMsg(),
    mayGoOn: mayDriveBase,
  })
  const jog = shallowReactive({ ...keys, level: 3, isPadShown: false })
  return jog
}
export type Jog = ReturnType<typeof useJog>
