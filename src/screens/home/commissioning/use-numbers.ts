/*
 * Carries the two numbers through the steps: the arm first, then the control box, then one request
 * that saves both. `needed` ties the steps together, since leaving the arm step may find the
 * control box built in and so drop its number. Leaving a step gives true if the operator may go
 * on, and `record` relies on that order without checking it again.
 */
import { computed, shallowRef } from 'vue'
import { ask, tell } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { serialNumberApi } from '@/shared/paths'
import { dispatch } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import type { MissingNumbers } from './commission'
import { useSerialNumber, type SerialNumber } from './serial-number'

/** The serial numbers that are missing, from the first letter until the box has recorded them. */
export function useNumbers(missing: MissingNumbers) {
  const arm = useSerialNumber(1)
  const controlBox = useSerialNumber(2)
  /** The control box is built into the arm: it has no number of its own. */
  const isIntegrated = shallowRef(false)
  const isRecorded = shallowRef(false)

  const needed = computed((): readonly SerialNumber[] => [
    ...(missing.arm ? [arm.number] : []),
    ...(missing.controlBox && !isIntegrated.value ? [controlBox.number] : []),
  ])

  async function leaveArm() {
    // Waits for the check of the latest text, so leaving early can't slip past it.
    const isValid = await arm.isValid()
    if (!isValid && !(await goesOnAnyway())) return false
    // Set anew each time the arm step is left, so going back and entering another arm undoes an
    // earlier "built in". An arm number that was not valid is not asked about.
    isIntegrated.value = isValid && missing.controlBox && (await askIntegrated(arm.number.text))
    return true
  }

  async function leaveControlBox() {
    if (await controlBox.isValid()) return true
    if (!(await goesOnAnyway())) return false
    // Reached just by a number that is kept although its check failed.
    if (controlBox.number.text !== arm.number.text) return true
    await tell(t('The serial number cannot be duplicated.'), { title: t('Warning') })
    return false
  }

  /** Done once all numbers are recorded; otherwise the operator hears which one is missing. */
  async function record() {
    // A number that isn't needed goes out as an empty text.
    const textOf = (type: 1 | 2) => needed.value.find((number) => number.type === type)?.text ?? ''
    const { robotRes, controlBoxRes } = await $service(serialNumberApi.saveNumber, 'post', {
      robotNumber: textOf(1),
      controlBoxNumber: textOf(2),
      techNumber: '',
    })
    // Looks at needed numbers alone: with a built-in control box, a false controlBoxRes doesn't
    // count as a failure.
    const failed = needed.value.filter(({ type }) => !{ 1: robotRes, 2: controlBoxRes }[type])
    isRecorded.value = !failed.length
    // Not awaited, so an open message doesn't hold up the reading below.
    void tellRecorded(failed)
    // Read back even after a failure, as one of the two may have been saved.
    dispatch('data/serialNumberData', await $service(serialNumberApi.getAllNumber, 'get'))
  }

  return { arm, controlBox, needed, isRecorded, leaveArm, leaveControlBox, record }
}

const askIntegrated = async (number: string) =>
  has.integrationCheck &&
  (await $service(serialNumberApi.checkCtrlIntegrated, 'post', { number }).catch(() => false))

/**
 * Any answer but "yes" keeps the operator at the step.
 */
const goesOnAnyway = async () =>
  (await ask({
    title: t('Warning'),
    type: 'warning',
    text: t('The current serial number is not valid. Do you still want to next ?'),
    buttons: { no: t('No'), yes: t('Yes') },
  })) === 'yes'

const deviceNames = { 1: 'Robot-Arm', 2: 'Control-Box' } as const

function tellRecorded(failed: readonly SerialNumber[]) {
  if (!failed.length)
    return tell(t('Successfully recorded serial number.'), { title: t('Success'), type: 'success' })
  const missing = failed.map(({ type, text }) => `${t(deviceNames[type])}: ${text}`)
  return tell([t('Serial number recording failed.'), ...missing].join('\n'), {
    title: t('Warning'),
  })
}
