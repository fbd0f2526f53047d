import { computed, shallowReactive, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { beginGuiding, endGuiding } from '@/link/motion/hand-guide'
import { getRobotProxy } from '@/link/sdk/sdk'
import { systemSettingsApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { ALL_FREE, canFeel, guideOrder, guidingFrom, type Guiding } from './constraints'
import { findSensor, type Sensor } from './sensors'

const LOCKOUT = 2000 // ms in which the arm is not let go again

const manage = () => getRobotProxy().getRobotManage()
const noted = (error: unknown) =>
  writeLog(`Guiding by hand: ${error}`, { level: 'ERROR', module: 'MOVE' })

/** Guiding the arm by hand: with which sensor, what is held back, and the switch. */
export function useHandGuide() {
  const scope = useScope()
  /** The one that was found. None can always be chosen as well. */
  const sensor = shallowRef<Sensor>()
  const guiding = shallowRef<Guiding>({ sensor: '', axes: ALL_FREE, frame: 'Base' })
  const panel = shallowReactive({ isConstrained: false, isSending: false })
  /** How the arm is let go depends on what is found when the panel opens. */
  const isKnown = shallowRef(false)
  const isLockedOut = shallowRef(false)
  const isReady = computed(() => isKnown.value && !isLockedOut.value)
  let turns = 0
  const isOn = computed(() => state.data.freeDriveMode)

  /** An operator's choice stays for as long as it can be had; older backends leave none. */
  function offer(found: Sensor | undefined) {
    sensor.value = found
    const isOffered = ['none', found?.value].includes(guiding.value.sensor)
    if (!isOffered || !has.handGuideSensorChoice)
      guiding.value = { ...guiding.value, sensor: found?.value ?? 'none' }
  }

  /** Older controllers can't tell what they hold back. */
  async function readBack() {
    if (!has.handGuideParams || !canFeel(guiding.value)) return
    const asked = guiding.value
    const [axes, pose] = await Promise.all([
      manage().getHandguideFreeAxes(),
      manage().getHandguideFeature(),
    ])
    if (guiding.value === asked)
      guiding.value = { ...asked, ...guidingFrom(axes, pose, asked.frame) }
  }

  async function enter() {
    dispatch('data/freeDriveMode', await manage().isFreedriveEnabled())
    if (has.handGuideSensors && state.data.protocol !== 'LEGACY') {
      offer(await findSensor())
      await readBack()
      const preference = await $service(systemSettingsApi.getFreeDrive, 'get')
      panel.isConstrained = preference.constrainedFreeDrive === 'open'
    }
    const mayDiffer = isOn.value && panel.isConstrained && !has.handGuideParams
    if (mayDiffer) await manage().handguideMode(...guideOrder(guiding.value))
  }
  scope.own(() => {
    void enter()
      .catch(noted)
      .finally(() => (isKnown.value = true))
    return watch(isOn, (isGuided) => void (isGuided && readBack().catch(noted)))
  })

  return {
    sensor,
    guiding,
    panel,
    isOn,
    isReady,

    /** The controller is told at once, and what it made of it is shown. */
    async change(part: Partial<Guiding>) {
      guiding.value = { ...guiding.value, ...part }
      if (!has.handGuideParams) return
      panel.isSending = true
      try {
        await manage().setHandguideParams(...guideOrder(guiding.value))
        await readBack()
      } catch (error) {
        noted(error)
      } finally {
        panel.isSending = false
      }
    },

    async turn() {
      if (!isReady.value && !isOn.value) return
      const turn = ++turns
      isLockedOut.value = true
      const hasSensor = isKnown.value ? !!sensor.value : undefined
      const wanted = panel.isConstrained ? guiding.value : { ...guiding.value, axes: ALL_FREE }
      if (isOn.value) void endGuiding(hasSensor)
      else if (state.ipConnect.controlWsRes) void beginGuiding(guideOrder(wanted), !!hasSensor)
      await pause(LOCKOUT)
      if (turn === turns) isLockedOut.value = false
    },
  }
}
