/*
 * Joins two sources on the Profinet service: the backend, which keeps the switch and the network
 * ports, and the controller's registers, polled into `live`. A change of the master's connection
 * or of the controller link reloads the page, so the switch follows what happened elsewhere.
 */
import { shallowReactive, watch } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { getRobotProxy } from '@/link/sdk/sdk'
import { profinetApi as api } from '@/shared/paths'
import { PN_SERVER, type LooseBool } from '@/shared/wire/profinet'
import { state } from '@/store'
import { has } from '@/store/has'
import { tellProgram } from '../../frame/tell-program'
import { usePage } from '../../frame/use-page'

const NO_ADDRESS = '--.--.--.--'
const UNKNOWN = { version: '--.--.--', ip: NO_ADDRESS, mask: NO_ADDRESS, gateway: NO_ADDRESS }
type Fact = keyof typeof UNKNOWN

/**
 * Takes a flag bare or wrapped in `data`: `{ data: 'TRUE' }` and 1 give true, while undefined,
 * null and other text give false.
 */
export function normalizeBool(value: LooseBool | undefined): boolean {
  if (typeof value === 'object') return normalizeBool(value?.data)
  return ['true', '1'].includes(String(value).toLowerCase())
}

const read = async (signal: AbortSignal) => ({
  isOn: normalizeBool(await $service(api.getPnOpenState, 'get', undefined, { signal })),
})

/** The one in use comes first. */
async function readPorts(signal: AbortSignal) {
  if (!has.profinetNetwork) return []
  const ports = await $service(api.getNetwork, 'get', undefined, { signal })
  return ports.map((port) => port.interface ?? '')
}

/** The service as the backend has it, and what the controller tells of it each second. */
export function useService() {
  const page = usePage(read)
  const ports = useLoaded(readPorts)
  const live = shallowReactive({ ...UNKNOWN, isConnected: undefined as boolean | undefined })
  const registers = () => getRobotProxy().getRegisterControl()

  async function readMaster() {
    const before = live.isConnected
    const now = await registers().getBool(PN_SERVER.connected, false)
    // The first reading has nothing to compare with and reloads nothing. The new value is kept
    // only after the reload, so if that throws, the next round tries again.
    if (before !== undefined && now !== before) await page.reload()
    live.isConnected = now
  }
  async function readFact(fact: Fact) {
    live[fact] = await registers().getString(PN_SERVER[fact], UNKNOWN[fact])
  }
  const facts = (): Fact[] =>
    has.profinetNetwork ? ['version', 'ip', 'mask', 'gateway'] : ['version']

  const scope = useScope()
  // Settled one by one, so a register that can't be read doesn't hold back the others.
  scope.poll(() => Promise.allSettled([readMaster(), ...facts().map(readFact)]), 1000)
  scope.own(() => watch(() => state.ipConnect.controlWsRes, page.reload))

  return {
    page,
    ports,
    live,
    /** The open program is told, since the signals come and go with the service. */
    async switchTo(status: boolean) {
      const request = () => $service(api.setPnOpenState, 'post', { status })
      // The program hears of it only when the change went through.
      if (await page.change(request)) await tellProgram('signal')
    },
    choosePort(networkInterface: string) {
      // The ports are read again after a failed request too, so the list shows which one is really
      // in use.
      const request = () =>
        $service(api.setNetwork, 'post', { networkInterface }).finally(() => ports.reload())
      return page.change(request, { marks: false })
    },
  }
}
