import { onBeforeUnmount, onMounted, shallowRef, watch, watchEffect, type ShallowRef } from 'vue'
import { writeLog } from '@/host/log'
import { loadable } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { mounting, up } from '@/link/installation/mounting'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { readDifferences } from './differences'
import type { OnTurn } from './eye'
import type { RobotScene } from './robot-scene'

interface Options {
  place: Readonly<ShallowRef<HTMLElement | null>>
  /** Of the ghost; without one it has the colours of the arm. */
  ghostColor?: string
  onTurn: OnTurn
  /** The arm is drawn, or can't be. */
  onArm: (isThere: boolean) => void
}

const untilDrawn = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/** The scene of a view. It is there once the arm can tell about itself, and follows every change of arm and tool. */
export function useScene({ place, ghostColor, onTurn, onArm }: Options) {
  const scene = shallowRef<RobotScene>()
  const requests = shallowRef(0)
  const ask = () => void requests.value++

  onMounted(() => state.ipConnect.bothWsRes && ask())
  // An arm may have come during a gap in the link: no `reloadScene` follows for one that is known.
  watch(
    () => state.ipConnect.bothWsRes,
    (isUp) => isUp && !requests.value && state.data.modelUrl && ask(),
  )
  useScope().on('reloadScene', ask, { whileHidden: true })
  watch(
    () => state.ipConnect.reloadModelType,
    (isOtherArm) => isOtherArm && ask(),
  )
  // The arm may be another one by the time it is loaded.
  const arm = loadable((signal) =>
    load(signal).catch((error) => signal.aborted || tellFailure(error)),
  )
  watch(requests, () => arm.reload())

  async function load(signal: AbortSignal) {
    await untilDrawn() // the rest of the page can be used long before the scene is there
    const [{ RobotScene }, { readLook }] = await Promise.all([
      import('./robot-scene'),
      import('./connected-arm'),
      // Without these the arm is drawn all the same.
      readDifferences().catch(() => {}),
      up.value ?? mounting.latest().catch(() => {}),
    ])
    signal.throwIfAborted()
    dispatch('ipConnect/reloadModelType', 0)
    const now = (scene.value ??= new RobotScene(place.value!, onTurn))

    const look = await readLook()
    signal.throwIfAborted()
    now.showArm(look, state.data.robotModelType, ghostColor)
    now.changed()
    onArm(true)
  }

  function tellFailure(error: unknown) {
    writeLog(`Failed to load robot model: ${error}`, { level: 'ERROR' })
    scene.value?.arm.leave()
    scene.value?.changed()
    const type = state.data.robotModelType.replaceAll('vuro_', '').replaceAll('vuro', '')
    toast(`${t('Warning')}, ${t('Cannot find robot model of %1', type)}`, 'warning')
    onArm(false)
  }

  onBeforeUnmount(() => {
    arm.cancel()
    scene.value?.release()
    scene.value = undefined
  })

  /** Keeps something of the scene as the page's state wants it. */
  const follow = (show: (scene: RobotScene) => void) =>
    watchEffect(() => {
      if (!scene.value) return
      show(scene.value)
      scene.value.changed()
    })
  mounting.use()
  follow((view) => up.value && view.stand(up.value))

  return { scene, follow }
}
