/*
 * Reads the state and settings of the communication module from the controller's registers and
 * writes them back. Edits are held apart from the read settings and laid over them for display,
 * until `apply` writes both together or `discard` drops them. Switching the service is independent
 * of the edits.
 */
import { computed, shallowRef, watch } from 'vue'
import { ask } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { getRobotProxy } from '@/link/sdk/sdk'
import { profinetApi } from '@/shared/paths'
import {
  GATEWAY_KEYS,
  GATEWAY_PROCESS,
  GATEWAY_SERVICE,
  GATEWAY_SETTINGS,
  NO_PROCESS,
  type GatewaySettings,
} from '@/shared/wire/gateway'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { usePage } from '../../frame/use-page'

/**
 * `read` strips the folder and `writeSettings` puts it back: '/dev/ttyS1' is shown as 'ttyS1' and
 * written whole again.
 */
const DEVICES = '/dev/'
const registers = () => getRobotProxy().getRegisterControl()

async function isModuleInstalled(signal: AbortSignal) {
  const query = { processName: GATEWAY_PROCESS }
  const process = await $service(profinetApi.getProcessIDByName, 'get', query, { signal })
  return Number(process?.pid) !== NO_PROCESS
}

/** Null: there is no module. `serialPort` is the port's name, without its folder. */
async function read(signal: AbortSignal) {
  // Without the module's process no register is read.
  if (!(await isModuleInstalled(signal))) return null
  const isOn = await registers().getBool(GATEWAY_SERVICE.connected, false)
  const version = await registers().getString(GATEWAY_SERVICE.version, '')
  const settings = {} as GatewaySettings
  for (const key of GATEWAY_KEYS)
    settings[key] = await registers().getString(GATEWAY_SETTINGS[key], '')
  settings.serialPort = settings.serialPort.split('/').at(-1)!
  return { isOn, version, settings }
}

/**
 * Gives true for code 0 and false for another code or a rejected call, so it never rejects itself.
 */
const setRegister = (name: string, value: string) =>
  registers()
    .setString(name, value)
    .then(
      (code) => !code,
      () => false,
    )

async function writeSettings(settings: GatewaySettings) {
  const written = { ...settings, serialPort: DEVICES + settings.serialPort }
  for (const key of GATEWAY_KEYS) demandYes(await setRegister(GATEWAY_SETTINGS[key], written[key]))
  // Comes last, after the settings that it confirms are in their registers.
  demandYes(await setRegister(GATEWAY_SERVICE.confirm, '1'))
}

async function switchService(isOn: boolean) {
  // The two registers get opposite values: switching on sets start to '1' and stop to '0'. Both
  // must be taken.
  const taken = await Promise.all([
    setRegister(GATEWAY_SERVICE.start, isOn ? '1' : '0'),
    setRegister(GATEWAY_SERVICE.stop, isOn ? '0' : '1'),
  ])
  demandYes(taken.every(Boolean))
}

const confirms = async (title: string) =>
  (await ask({ title, buttons: { cancel: t('Cancel'), confirm: t('Confirm') } })) === 'confirm'

/** The module's settings are no part of the installation. So its edits are no draft: Save must not apply them. */
export function useGateway() {
  const page = usePage(read)
  const edits = shallowRef<Partial<GatewaySettings>>()
  const write = (request: Parameters<typeof page.change>[0]) =>
    page.change(request, { marks: false })

  // A service takes its time to start, so the read right after the switch may still tell the old state.
  const switchedTo = shallowRef<boolean>()
  // With `sync` the reset happens at the very moment new data arrives, before `switchTo` notes the
  // new state. A later flush could wipe that note right after it was set.
  watch(
    () => page.data,
    () => (switchedTo.value = undefined),
    { flush: 'sync' },
  )

  return {
    page,
    settings: computed(() => page.data && { ...page.data.settings, ...edits.value }),
    isOn: computed(() => switchedTo.value ?? !!page.data?.isOn),
    isEdited: computed(() => !!edits.value),
    edit: (part: Partial<GatewaySettings>) => (edits.value = { ...edits.value, ...part }),

    async switchTo(isOn: boolean) {
      if (await write(() => switchService(isOn))) switchedTo.value = isOn
    },

    async apply() {
      if (!(await confirms(t('Apply Changes')))) return
      // When the data is null there is no module, and nothing is written. Otherwise edited values
      // win over those read.
      const isTaken = await write(
        async (data) => data && writeSettings({ ...data.settings, ...edits.value }),
      )
      // Refused edits stay, so they can be applied again.
      if (isTaken) edits.value = undefined
    },

    async discard() {
      if (!(await confirms(t('Discard Changes')))) return
      edits.value = undefined
      await page.reload()
    },
  }
}
