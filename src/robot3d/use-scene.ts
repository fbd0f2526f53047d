import { onBeforeUnmount, onMounted, shallowRef, watch, watchEffect, type ShallowRef } from 'vue'
import { writeLog } from '../host/log'
import { useScope } from '../kit/scope'
import { toast } from '../kit/toast'
import { dispatch, state } from '../store'
import { t } from '../texts'
import { readMounting, upFrom } from './mounting'
import type { RobotScene } from './robot-scene'

interface Options {
  place: Readonly<ShallowRef<HTMLElement | null>>
  /** Of the ghost; without one it has the colours of the arm. */
  ghostColor?: string
  /** The screen that is there before the arm runs. */
  isFirstScreen: boolean
  /** Hears the angle of the eye about the arm, and its distance in m. */
  onTurn: (angle: number, distance: number) => void
  onArm: () => void
}

const UPRIGHT = [0, 0, 1]

/** The scene of a view. It is there once the arm can tell about itself, and follows every change of arm and tool. */
export function useScene({ place, ghostColor, isFirstScreen, onTurn, onArm }: Options) {
  const scene = shallowRef<RobotScene>()
  const requests = shallowRef(0)
  const load = () => void requests.value++
  let up: number[] | undefined = UPRIGHT

  onMounted(() => state.ipConnect.bothWsRes && load())
  useScope().on('reloadScene', load, { whileHidden: true })
  watch(
    () => state.ipConnect.reloadModelType,
    (isOtherArm) => isOtherArm && load(),
  )
  watch(
    () => state.data.robotStatusNow,
    (mode) => mode === 'Running' && isFirstScreen && !up && load(),
  )

  watch(requests, async (_now, _before, onCleanup) => {
    let isLatest = true
    onCleanup(() => (isLatest = false))
    const [gravity, { RobotScene }, { readLook }] = await Promise.all([
      readMounting().catch(() => undefined),
      import('./robot-scene'), // the page is there long before it
      import('./connected-arm'),
    ])
    if (!isLatest || !place.value) return
    if (gravity) up = upFrom(gravity)
    dispatch('ipConnect/reloadModelType', 0)
    const now = (scene.value ??= new RobotScene(place.value, onTurn))
    now.eye.stand(up ?? UPRIGHT)

    try {
      const look = await readLook()
      if (!isLatest) return
      now.showArm(look, state.data.robotModelType, ghostColor)
      onArm()
    } catch (error) {
      if (!isLatest) return
      writeLog(`Failed to load robot model: ${error}`, { level: 'ERROR' })
      now.arm.leave() // it may be another one
      const type = state.data.robotModelType.replaceAll('vuro_', '').replaceAll('vuro', '')
      toast(`${t('Warning')}, ${t('Cannot find robot model of %1', type)}`, 'warning')
    }
    now.changed()
  })

  onBeforeUnmount(() => {
    scene.value?.release()
    scene.value = undefined
  })

  return {
    scene,
    /** Keeps something of the scene as the page's state wants it. */
    follow: (show: (scene: RobotScene) => void) =>
      watchEffect(() => {
        if (!scene.value) return
        show(scene.value)
        scene.value.changed()
      }),
  }
}
