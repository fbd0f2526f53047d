/*
 * Turns the robot mode in the store into what the power panel shows and lets the operator do. The
 * mode selects a look, the look selects a function in `faces`, and that function builds the tip
 * and the orders from the current state. Powering on takes two steps: the first order only opens
 * the payload view, and `Continue` there runs `turnOn`, which sends the payload and the power
 * command. From then on the reported mode moves the panel along, and `reset` leads back to it from
 * the payload view.
 */
import { computed, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import type { IconName } from '@/kit/icons'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { beginAction, type Action } from '@/link/actions'
import { $service } from '@/link/api/service'
import { activePayload } from '@/link/installation/active-payload'
import { powerOff, powerOn, releaseBrakes } from '@/link/power/power'
import type { SafetyModeType } from '@/shared/robot/constants'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { installationPayloadApi } from '@/shared/paths'
import { isHandled } from '@/shared/waiting/handled'
import { safetyRemedy } from '@/shell/messages/remedies'
import { state } from '@/store'
import { t } from '@/texts'
import type { TextKey } from '@/texts/rows'
import { robotModeStyleTable, type Look } from './faces'
import { usePayloads } from './payloads'

interface Order {
  text: TextKey
  hint?: TextKey
  icon?: IconName
  /** What comes next, if all goes well. */
  isMain?: boolean
  /** It may end a motion. */
  isStop?: boolean
  /**
   * The mode or a missing precondition rules the order out, whereas `isWaiting` stands for an
   * answer that is still on its way.
   */
  isOff?: boolean
  /** The order waits for something that it needs. */
  isWaiting?: boolean
  give(): unknown
}

interface Face {
  tip: TextKey
  orders: Order[]
}

/**
 * Shares its face with the modes `PowerOn` and `Booting` but has no lock, so the operator can
 * still cancel or continue. It is recognised by identity, so a copy with the same content would
 * not count as choosing.
 */
const CONFIRMING: Look = { face: 'PayloadStyle' }
/**
 * In these safety modes `Power on` stays off even if the arm reports `PowerOff`.
 */
const PREVENT_POWER: SafetyModeType[] = ['Violation', 'Fault', 'RobotEmergencyStop']

/** Brings the arm from off to running and back, one step at a time. */
export function usePowerPanel() {
  const scope = useScope()
  // Has to be a shallow ref: a deep one would hand back a reactive proxy, and the comparison with
  // `CONFIRMING` would fail.
  const look = shallowRef<Look>(robotModeStyleTable.NoController!)
  // Leaving the confirming look by any way, be it `Cancel` or a new mode, makes `usePayloads`
  // forget the operator's choice.
  const payloads = usePayloads(scope, () => look.value === CONFIRMING)
  const isBusy = shallowRef(false)
  const reset = () => (look.value = robotModeStyleTable[state.data.robotStatusNow] ?? look.value)
  // A change of the Stop button alone also ends the confirming look: in `PowerOff` the panel
  // returns to `Power on`, and the payload has to be confirmed anew.
  watch(() => [state.data.robotStatusNow, state.data.isStopPressed], reset, { immediate: true })
  scope.on('robotPowerOnStyleState', reset, { whileHidden: true })

  // Guards the steps towards motion: opening the payload view, powering on and releasing the
  // brakes. It is asked again at `Continue`.
  function mayStart() {
    if (!state.data.isStopPressed) return true
    void tell(
      t(
        'Please release the Stop button in the upper right corner of the software in order to proceed.',
      ),
    )
    return false
  }

  const confirmPayload = () => mayStart() && beginAction(turnOn)
  async function turnOn(action: Action) {
    // Taken before the first wait. Once the mode changes during power-on, the look changes too and
    // the choice is forgotten, so a later read could give another payload.
    const payload = payloads.chosen.value!
    // Handed to `powerOn` as a callback. It makes the payload the active one in the box and has it
    // read back without waiting for that.
    async function store() {
      const { isDefault: _, ...entry } = payload
      // The defaults stand before the entry, so values that the entry brings itself win over them.
      const request = { aom: [0, 0, 0], inertiaMatrix: [], ...entry }
      const isTaken = await $service(installationPayloadApi.payloadApply, 'patch', request)
      // The box may confirm with `true` or with 1; any other reply counts as a refusal.
      if (isTaken !== true && isTaken !== 1) throw new Error('The payload is refused')
      void activePayload.reload()
    }
    isBusy.value = true
    try {
      const code = await powerOn(action, payload, store)
      // A code other than zero is a failure that didn't throw. One without a known text is shown
      // as a plain failure.
      if (code) toast(t(sdkErrorText(code) ?? 'failure'), 'error')
    } catch (error) {
      writeLog(`The arm gets no power: ${error}`, { level: 'WARN' })
      // An error marked as handled is only logged, so that the operator isn't shown a second
      // message.
      if (!isHandled(error)) toast(t('failure'), 'error')
    } finally {
      isBusy.value = false
    }
  }

  // Doesn't ask `mayStart`, so the arm can be powered off while Stop is pressed.
  function turnOff() {
    writeLog('The home screen powers the arm off: a running program ends.')
    powerOff()
  }

  // These are functions rather than fixed objects, so that the computed `shown` tracks the state
  // they read and rebuilds the orders when it changes.
  const faces: Record<Look['face'], (isOff?: boolean) => Face> = {
    PowerOnStyle: () => ({
      tip: state.ipConnect.controlWsRes
        ? 'Confirm if Configure and Payload are correct and press the ON button to start.'
        : 'No Controller.',
      orders: [
        {
          text: 'Power on',
          hint: 'Click here to power on, you need to confirm the payload before powering up, and you can start the robot after success.',
          icon: 'power',
          isMain: true,
          isOff:
            state.data.robotStatusNow !== 'PowerOff' ||
            PREVENT_POWER.includes(state.data.safetyModeTypeNow),
          give: () => mayStart() && (look.value = CONFIRMING),
        },
      ],
    }),
    // `Continue` waits while the answer about the payload is pending and is off once asking has
    // failed. Choosing a payload lifts both, because it then counts as known. In a locked mode
    // both orders are off and nothing waits.
    PayloadStyle: (isOff) => ({
      tip: payloads.mustBeChosen.value
        ? 'The control box could not say what the robot carries. Choose the payload.'
        : 'Active Payload is used to temporarily overwrite the Configure Payload.',
      orders: [
        { text: 'Cancel', isOff: isOff || isBusy.value, give: reset },
        {
          text: 'Continue',
          isMain: true,
          isOff: isOff || payloads.mustBeChosen.value,
          isWaiting: !isOff && !payloads.isKnown.value && !payloads.mustBeChosen.value,
          give: confirmPayload,
        },
      ],
    }),
    // In `BrakeReleasing` both orders are off: `Startup` because the mode isn't `Idle`, `Power
    // Off` through the lock.
    EnableStyle: (isOff) => ({
      tip: 'Warning! Stand clear of the robot when starting it!',
      orders: [
        {
          text: 'Startup',
          hint: 'Click here to release the brakes and run the robot.',
          icon: 'play',
          isMain: true,
          isOff: state.data.robotStatusNow !== 'Idle',
          give: () => mayStart() && releaseBrakes(),
        },
        {
          text: 'Power Off',
          hint: 'Click here to power off.',
          icon: 'power',
          isOff,
          give: turnOff,
        },
      ],
    }),
    RunningStyle: (isOff) => ({
      tip: 'Please keep a distance from the robot after it starts!',
      orders: [{ text: 'Power Off', icon: 'power', isStop: true, isOff, give: turnOff }],
    }),
  }

  return {
    payloads,
    look,
    isBusy,
    shown: computed(() => faces[look.value.face](look.value.isLocked)),
    /** What helps an arm that its safety system has stopped. */
    recovery: computed(safetyRemedy),
  }
}
