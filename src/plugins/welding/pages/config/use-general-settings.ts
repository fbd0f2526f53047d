/*
 * Reads the cell's control settings, port lists and run options together, and writes changes back
 * through the page. Chosen ports are first kept locally and laid over the loaded config, so they
 * show at once but are sent only with the next switch or mode change. After a control change the
 * shared cell control is reloaded, and the choices are dropped only if the save went through.
 */
import { computed, onDeactivated, reactive, shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { onOtherInstallation } from '@/link/installation/current'
import { usePage } from '@/screens/installation/frame/use-page'
import { weldingReferencePointApi as api, weldingWelderApi } from '@/shared/paths/welding'
import { IoType } from '@/shared/robot/constants'
import { isHandled } from '@/shared/waiting/handled'
import type { CellPort, WeldingControlConfig } from '@/shared/wire/welding-cell'
import { t } from '@/texts'
import {
  cellControl,
  lastControl,
  readControl,
  readStoredControl,
  saveControl,
} from '../../cell/control'
import { lightWelderLamp } from '../../cell/lamps'

/** A failed read covers its own part of the page only. */
const orUnset = <Value>(read: Promise<Value>) =>
  read.catch((error) => {
    // Only an error that was already handled becomes undefined; another one still fails the whole
    // read.
    if (!isHandled(error)) throw error
    return undefined
  })

/**
 * Three sources in turn: a fresh read, the last control known, then the stored one. The last isn't
 * wrapped in orUnset, so its failure rejects the read of the page.
 */
const readConfig = async (signal: AbortSignal) =>
  (await orUnset(readControl({ signal }))) ?? lastControl() ?? readStoredControl({ signal })

async function readSettings(signal: AbortSignal) {
  const readPorts = (isInput: boolean) =>
    orUnset(
      $service(weldingWelderApi.ioList, 'post', { type: IoType.DIGITAL, isInput }, { signal }),
    )
  // Config has to be there, while the other four may be undefined, which readOf reports as failed.
  const [config, inputs, outputs, isPromptOff, isCyclic] = await Promise.all([
    readConfig(signal),
    readPorts(true),
    readPorts(false),
    orUnset($service(api.getRunningStatus, 'get', undefined, { signal })),
    orUnset($service(api.getExecutionStatus, 'get', undefined, { signal })),
  ])
  return { config, inputs, outputs, isPromptOff, isCyclic }
}

const savePromptOff = (status: boolean) => $service(api.saveRunningStatus, 'post', { status })

async function acceptsRisk() {
  const answer = await ask({
    owner: 'installation',
    title: t('weldingNameSpace.Run Program'),
    type: 'warning',
    text: `<b>${t('weldingNameSpace.Disable run tip text')}</b>`,
    buttons: { cancel: t('Cancel'), confirm: t('OK') },
    canClose: false,
  })
  return answer === 'confirm'
}

/** The cell's I/O control and the options of a run. Call it in `setup`. */
export function useGeneralSettings() {
  const page = usePage(readSettings)

  /** The box gets them when I/O control is switched, or its mode is chosen. */
  const chosenPorts = shallowRef<Partial<Record<CellPort, number>>>({})
  const forgetPorts = () => (chosenPorts.value = {})
  // Pins picked for one installation, or left unsaved when the page is left, must not slip into a
  // later save.
  onOtherInstallation(forgetPorts)
  onDeactivated(forgetPorts)

  async function changeControl(changed: Partial<WeldingControlConfig>) {
    const isSaved = await page.change(async ({ config: before }) => {
      // Later spreads win: with pin 3 loaded, pin 5 chosen and control_enable changed, pin 5 and
      // the new flag are sent.
      const config = { ...before, ...chosenPorts.value, ...changed }
      try {
        // When control ends up off, the lamp call goes first; if it throws, saveControl isn't
        // reached.
        if (!config.control_enable) await lightWelderLamp(config, false)
        await saveControl(config)
      } finally {
        await cellControl.reload() // buttons and lamps follow what the box has now
      }
    })
    // After a failed save the choices stay, so the pins needn't be picked again.
    if (isSaved) forgetPorts()
    return isSaved
  }

  // Inside reactive the computed is unwrapped, so config is read without .value.
  return reactive({
    page,
    /** For the `<retry-note>` of a part. */
    readOf: (...parts: ('inputs' | 'outputs' | 'isPromptOff' | 'isCyclic')[]) => ({
      failed: !!page.data && parts.some((part) => page.data![part] === undefined),
      loading: false,
      reload: async () => void (await page.reload()),
    }),
    config: computed(() => page.data && { ...page.data.config, ...chosenPorts.value }),
    choosePort: (port: CellPort, pin: number) =>
      (chosenPorts.value = { ...chosenPorts.value, [port]: pin }),
    // A new mode also turns control off, so it has to be switched on again afterwards.
    chooseMode: (mode: number) => changeControl({ control_mode: mode, control_enable: false }),
    /** Nobody at the cell's buttons could answer the run prompt; afterwards it warns of the arc again. */
    switchControl: async (isOn: boolean) =>
      (await changeControl({ control_enable: isOn })) && page.change(() => savePromptOff(isOn)),
    switchCyclic: (status: boolean) =>
      page.change(() => $service(api.saveExecutionStatus, 'post', { status })),
    async switchPromptOff(isOff: boolean) {
      // Only turning the prompt off asks first; turning it on again is saved straight away.
      if (!isOff || (await acceptsRisk())) await page.change(() => savePromptOff(isOff))
    },
  })
}
export type GeneralSettings = ReturnType<typeof useGeneralSettings>
