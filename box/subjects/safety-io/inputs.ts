/*
 * Turns the levels of the assigned safety inputs into stops, an operating mode, reduced mode and
 * hand guiding. The assignment in force is read anew at each look, so a change counts from the
 * next one. What must last longer is held in closures: the two safeguard latches and the state of
 * hand guiding. The mode is set before the safeguard stops are judged, since two of them depend on
 * it.
 */
import { isAssigned, SafetyInput } from '@/shared/robot/safety-inputs'
import type { Box } from '../../box'
import { StopSource } from '../../controller/arm-power'
import { wired } from './pins'

/**
 * A holder of its own, so that the input gives up just the hold that it took itself.
 */
const HELD_BY_INPUT = -1

/** Gives the function that looks at the safety inputs, and does what they are assigned. */
export function watchSafetyInputs(box: Box) {
  const { arm, installation, io, operating, program } = box
  const { power } = arm
  const inputs = () => wired(box, installation.inForce.io, 'input')
  // Decides what the three-position button is for: with the switch set it asks for hand guiding,
  // otherwise it must be held in manual mode.
  const isButtonForHandGuide = () => installation.inForce.threePosition.threeGearSwitch
  // An action without an input gives an empty list: isSet is then false, and an unassigned
  // enabling device blocks nothing.
  const levelsOf = (action: number) =>
    inputs()
      .filter(({ actionEnum }) => actionEnum === action)
      .map(({ ioNum }) => io.read('configurable', 'input', ioNum))
  const isSet = (action: number) => levelsOf(action).includes(true)

  /** A stop outlasts its input until the reset rises, if there is one: a reset that sticks frees nothing. */
  function safeguard(stop: number, reset: number) {
    let isStopped = false
    let wasReset = false
    return (applies: boolean) => {
      const isFreed = !isAssigned(inputs(), reset) || (isSet(reset) && !wasReset)
      // Must come after the comparison above, which needs the level of the last look. It is also
      // kept while the stop does not apply, so a reset held since then is no rise.
      wasReset = isSet(reset)
      isStopped = applies && (isSet(stop) || (isStopped && !isFreed))
      return isStopped
    }
  }
  const always = safeguard(SafetyInput.safeguardStop, SafetyInput.safeguardReset)
  const inAutomatic = safeguard(SafetyInput.autoSafeguardStop, SafetyInput.autoSafeguardReset)

  /** In manual mode each enabling device must be held. */
  const isNotEnabled = () =>
    operating.name === 'Manual' &&
    (levelsOf(SafetyInput.enablingDevice).includes(false) ||
      !(isButtonForHandGuide() || box.isThreePositionPressed))

  function safeguardStop() {
    // All three are worked out before one is picked, so both latches see each look. The first that
    // holds names the stop.
    const kinds = {
      'SafeguardStop(IO input)': always(true),
      'SafeguardStop(Operation mode)': inAutomatic(operating.name === 'Automatic'),
      'SafeguardStop(Three position button)': isNotEnabled(),
    }
    power.setSafeguardStop(Object.entries(kinds).find(([, holds]) => holds)?.[0])
  }

  function emergencyStop() {
    if (isSet(SafetyInput.emergencyStop)) power.pressEmergencyStop(StopSource.safetyInput)
    else power.releaseEmergencyStop(StopSource.safetyInput)
  }

  function operatingMode() {
    // Giving up the hold first frees the mode once the input is no longer assigned. Any other
    // holder is left in charge.
    if (operating.heldBy === HELD_BY_INPUT) operating.heldBy = 0
    if (operating.heldBy || !isAssigned(inputs(), SafetyInput.operationalMode)) return
    const isAutomatic = isSet(SafetyInput.operationalMode)
    if (!isAutomatic) operating.link(false)
    operating.change(isAutomatic ? 'Automatic' : 'Manual')
    operating.heldBy = HELD_BY_INPUT
  }

  let wasAsked = false
  let isGuiding = false
  function handGuide() {
    const isAsked =
      isSet(SafetyInput.handGuide) || (isButtonForHandGuide() && box.isThreePositionPressed)
    const isAllowed = operating.name !== 'Automatic' && program.state === 'Stopped'
    // Starts on a rise of the request. Guiding that was already on does not count as begun here,
    // so it is not ended below.
    if (isAsked && !wasAsked && isAllowed) isGuiding = !arm.handGuide.isOn && !arm.guideByHand(true)
    wasAsked = isAsked
    // Guiding also ends when it is no longer allowed, and then needs a new rise to begin again.
    if (!isGuiding || (isAsked && isAllowed)) return
    isGuiding = false
    arm.guideByHand(false)
  }

  return () => {
    emergencyStop()
    operatingMode()
    safeguardStop()
    power.reduce('input', isSet(SafetyInput.reducedMode))
    handGuide()
  }
}
