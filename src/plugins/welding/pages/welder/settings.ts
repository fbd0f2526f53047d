/*
 * Reads what the welder page shows and stores its edits through `page.change`. A watcher asks the
 * chosen welder which ways of communication it offers, and replaces a stored way that isn't among
 * them. Current and voltage are stored first and only then given to the welder by RPC.
 */
import { shallowRef, watch, type Ref } from 'vue'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { demandYes } from '@/screens/installation/frame/demand-yes'
import { isEditBlocked } from '@/screens/installation/frame/editing'
import { usePage } from '@/screens/installation/frame/use-page'
import { weldingWelderApi as api } from '@/shared/paths/welding'
import {
  Communication,
  communicationOf,
  type WelderCommConfig,
  type WelderParameter,
} from '@/shared/wire/welder'
import { t } from '@/texts'
import { cellControl } from '../../cell/control'
import { weldingRpcCall } from '../../welder/rpc'

const GIVE = { current: 'Welder.setGivenCurrent', voltage: 'Welder.setGivenVoltage' } as const

async function read(signal: AbortSignal) {
  const signals = async (type: 0 | 1, isInput: boolean) =>
    (await $service(api.ioList, 'post', { type, isInput }, { signal })) ?? []
  // The requests run side by side, and one that rejects fails the whole read. The names on the
  // left must keep the order of the requests.
  const [types, communication, parameter, digitalIn, digitalOut, analogIn, analogOut] =
    await Promise.all([
      $service(api.welderType, 'get', undefined, { signal }),
      $service(api.welderCommunication, 'get', undefined, { signal }),
      $service(api.welderParameter, 'get', undefined, { signal }),
      signals(0, true),
      signals(0, false),
      signals(1, true),
      signals(1, false),
    ])
  // Defaults are spread first, so the fields of a reply override them one by one.
  return {
    types: types ?? [],
    communication: {
      ...communication,
      modbus_conf: { ...NO_ADDRESS, ...communication.modbus_conf },
    },
    parameter: { ...NO_WELDER, ...parameter },
    signals: { digitalIn, digitalOut, analogIn, analogOut },
  }
}
export type WelderSignals = Awaited<ReturnType<typeof read>>['signals']

// What stands for an empty reply.
export const NO_WELDER: WelderParameter = {
  weld_type: 0,
  welder_type: '',
  communication_type: Communication.none,
  work_mode: 0,
  current: 0,
  voltage: 0,
}
const NO_ADDRESS: WelderCommConfig['modbus_conf'] = { id: 0, ip: '', port: 0 }

export const storeParameter = async (parameter: WelderParameter) =>
  demandYes(await $service(api.welderParameter, 'post', parameter))

/** A way that the welder offers stays; otherwise it is I/O, or none. */
const settled = (way: Communication, offered: Communication[]) =>
  [way, Communication.io].find((one) => offered.includes(one)) ?? Communication.none

/** What the page reads and stores. Call it in `setup`. */
export function useWelderSettings(isServiceFailing: Ref<boolean>) {
  const page = usePage(read)
  const ways = shallowRef<Communication[]>([Communication.io, Communication.modbusTcp])

  // The change is laid over the parameter that `page.change` hands in, so fields that aren't named
  // are stored again as they were.
  const set = (changed: Partial<WelderParameter>) =>
    page.change(({ parameter }) => storeParameter({ ...parameter, ...changed }))

  async function offerWays(signal: AbortSignal) {
    const welder = page.data?.parameter.welder_type
    if (!welder) return
    const options = { signal, errorMsg: false, hasResultCode: false, silent: true } // the status tells
    const reply = await weldingRpcCall('Welder.getSupportedCommModes', [], options).catch(() => {})
    // A failed call or a reply without a list leaves the ways as they were, and a reply to an
    // outdated question is dropped.
    if (signal.aborted || !Array.isArray(reply?.result)) return
    const offered = (ways.value = [...new Set(reply.result.map(communicationOf))])

    // With Modbus TCP stored and only I/O offered, `settled` gives I/O, so the edit goes ahead. If
    // neither is offered it gives none.
    const way = page.data!.parameter.communication_type
    // Nobody has asked for this edit, so it stops no program.
    if (way === settled(way, offered) || page.isLocked || isEditBlocked.value) return
    await page.change(async ({ parameter }) => {
      // Another welder may have been chosen before this edit got its turn; the reply then says
      // nothing about the present one.
      if (parameter.welder_type !== welder) return
      const communication_type = settled(parameter.communication_type, offered)
      await storeParameter({ ...parameter, communication_type })
    })
  }

  // The locks and the failing service are watched too: when one of them changes, the welder is
  // asked again, and an edit that was held back gets another chance.
  useScope().own(() =>
    watch(
      [
        () => page.data?.parameter.welder_type,
        () => page.isLocked,
        isEditBlocked,
        isServiceFailing,
      ],
      (_now, _before, onOutdated) => {
        const asking = new AbortController()
        // Each trigger aborts the question before it, so an old reply can't overwrite the ways of
        // a newer welder.
        onOutdated(() => asking.abort())
        return offerWays(asking.signal)
      },
    ),
  )

  return {
    page,
    /** The ways of communication that the chosen welder offers. */
    ways,
    set,

    // The setpoints and the way belong to the former welder, so they start afresh. The new type
    // sets off the watcher, which can then settle on I/O.
    chooseWelder: (welder_type: string) =>
      set({ welder_type, communication_type: Communication.none, current: 0, voltage: 0 }),

    /** The welder gets only what was stored. */
    async give(measure: keyof typeof GIVE, value: number) {
      // An unchanged value skips the storing but is still given. If storing fails, the welder gets
      // nothing.
      if (value !== page.data?.parameter[measure] && !(await set({ [measure]: value }))) return
      const { resultCode } = await weldingRpcCall(GIVE[measure], [value])
      if (!resultCode) toast(t('weldingNameSpace.wsErrorCode.Successed'), 'info')
    },

    /** Stores one half of the settings. The other goes along as it was last read. */
    setCommunication: (half: Partial<WelderCommConfig>) =>
      page.change(async ({ communication }) => {
        demandYes(await $service(api.welderCommunication, 'post', { ...communication, ...half }))
        void cellControl.reload() // the cell's wire-feed button works the welder's output
      }),
  }
}
