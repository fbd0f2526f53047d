import { watch } from 'vue'
import { useControl } from '@/kit/form'
import { useHeldKeys } from '@/kit/held-keys'
import { toast } from '@/kit/toast'
import { currentArm } from '@/link/connection/connection'
import { isJustHeard } from '@/link/sdk/heard'
import { untilHeard } from '@/link/sdk/until-heard'
import { WELDER_SWITCHES, type WelderIoConf, type WelderSwitch } from '@/shared/wire/welder'
import { state } from '@/store'
import { isArmPowered, isSafetyNormal } from '@/store/getters'
import { t } from '@/texts'
import { pingsTo } from './pings'
import { weldingRpcCall, type RpcOptions } from './rpc'

const PING_EVERY = 100 // ms
const LONGEST_SILENCE = 500 // ms in which an emergency stop may go unnoticed

/** A start that goes out. */
interface Start {
  /** The stop goes to this address, wherever the page is by then. */
  ip: string
  /** A slow network may need some trips before it does. */
  hasLeft: boolean
  callOff(): void
  isAnswered: boolean
  wasTaken: Promise<boolean>
  pings: ReturnType<typeof pingsTo>
}

/** Wire is threaded while the door of the cell is open: the arm stands, and somebody is at the torch. No arc may burn there. */
const isSafeFor = (key: WelderSwitch) =>
  isSafetyNormal.value || (key !== 'arc_port' && state.data.safetyModeTypeNow === 'SafeguardStop')

const QUIETLY = { silent: true, errorMsg: false }

/** The keys that work the welder while they are held, unless their form is locked. Call it in `setup`. */
export function useWelderKeys(ioConf: () => WelderIoConf | undefined) {
  const isSet = (key: WelderSwitch) => ioConf()?.[key] != null
  const { isOff } = useControl({})
  let last: Start

  function start(key: WelderSwitch) {
    if (!isSet(key)) {
      toast(t('weldingNameSpace.Common.IO Address Unset'), 'error')
      return false
    }
    const ip = currentArm().address
    const pings = pingsTo(ip)
    pings.send()
    const unsent = new AbortController()
    const call = Promise.all([untilHeard(), pings.arrival]).then(() => {
      pings.signal.throwIfAborted() // the finger was lifted meanwhile
      const onSent = () => void (own.hasLeft = true)
      return weldingRpcCall(WELDER_SWITCHES[key], [true], { ip, signal: unsent.signal, onSent })
    })
    call.catch(() => pings.signal.aborted || keys.letGo()) // nothing works, and nothing may look as if it did
    const wasTaken = call
      .then(
        ({ resultCode }) => !resultCode,
        () => false,
      )
      .finally(() => (own.isAnswered = true))
    const callOff = () => unsent.abort()
    const own: Start = { ip, hasLeft: false, callOff, isAnswered: false, wasTaken, pings }
    last = own
  }

  async function stop(key: WelderSwitch, hadStarted: boolean) {
    const send = (options?: RpcOptions) => weldingRpcCall(WELDER_SWITCHES[key], [false], options)
    if (!hadStarted) return isSet(key) && send()

    const { ip, hasLeft, callOff, isAnswered, wasTaken, pings } = last
    pings.end()
    if (!hasLeft) callOff()
    if (!isAnswered) {
      const isStopped = send({ ip, ...QUIETLY }).catch(() => {})
      if (!hasLeft) await isStopped // the start may have left right then
    }
    // The stop may have overtaken its start, so another follows the answer.
    const isTold = !(await wasTaken) // what was wrong with the start needn't be read twice
    if (isAnswered || keys.held.value !== key) await send({ ip, ...(isTold && QUIETLY) })
  }

  const keys = useHeldKeys<WelderSwitch>({
    start,
    keepAlive: {
      every: PING_EVERY,
      send: () => (isJustHeard(LONGEST_SILENCE) ? last.pings.send() : keys.letGo()),
    },
    stop,
    mayGoOn: (key) => !!ioConf() && !isOff.value && state.ipConnect.backendWsRes && isSafeFor(key),
  })
  // Whoever has turned the arm off, such as another device, wants no arc either.
  watch(isArmPowered, (isPowered) => isPowered || keys.letGo(), { flush: 'sync' })

  function begin(event: PointerEvent, key: WelderSwitch) {
    const mode = t(state.data.safetyModeTypeNow)
    if (!isSafeFor(key))
      toast(t('Robot safety mode is %1. Please confirm and retry!', mode), 'warning')
    keys.begin(event, key)
  }
  return { held: keys.held, begin }
}
