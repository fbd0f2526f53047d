/*
 * Serves the pages that set up the welder: its parameters, its wiring and the calibration curves,
 * which are known by name. Requests are checked first and stored through installation.set
 * afterwards, so a refused one changes nothing. The curves are kept as one list, and saving,
 * renaming and deleting each store a new list in its place.
 */
import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { WelderCurve } from '@/shared/wire/welder'
import type { Box } from '../../../box'
import { outOfRange, Refusal } from '../../../doors/refusal'
import type { InstallationData, Routes } from '../../../subject'
import { withSegments } from './curves'

/**
 * Both ends are allowed; fractions and NaN are not.
 */
const isWhole = (value: number, most: number) =>
  Number.isInteger(value) && value >= 0 && value <= most

export function routes({ installation, signals, welder }: Box): Routes {
  // Reads the list anew at each call, so that a handler sees what an earlier request has stored.
  const curves = () => installation.data.welderCurves
  const find = (name: string) => curves().find(({ welder_name }) => welder_name === name)

  // The true is the reply that the handlers pass on.
  function set(part: Partial<InstallationData>) {
    installation.set(part)
    return true
  }

  // Finds the old curve by identity, so it must come from the current list. Its successor takes
  // the same place, and with none given the curve is deleted.
  const replace = (old: WelderCurve, ...by: WelderCurve[]) =>
    set({ welderCurves: curves().flatMap((one) => (one === old ? by : one)) })

  function named(name: string) {
    const curve = find(name)
    if (!curve) throw new Refusal(400, `There is no welder ${name}`, `焊机 ${name} 不存在`)
    return curve
  }

  function refuseEmpty(name: string) {
    if (!name.trim()) throw new Refusal(400, 'A welder needs a name', '焊机名称不能为空')
  }

  return {
    'GET /api/welding/welder/welder-type': () =>
      curves().map(({ welder_name }) => ({ display: welder_name, type: welder_name })),

    'GET /api/welding/welder/parameter': () => installation.data.welderParameter,
    'POST /api/welding/welder/parameter'(welderParameter) {
      const { current, voltage } = welderParameter
      // The voltage may be negative down to -1000, the current may not. Whether the calibration
      // covers the values isn't checked here: 401 A is stored even if the curve ends at 400 A.
      if (current < 0 || current > 1000 || Math.abs(voltage) > 1000) throw outOfRange()
      return set({ welderParameter })
    },

    'GET /api/welding/welder/communication': () => installation.data.welderCommunication,
    'POST /api/welding/welder/communication'(welderCommunication) {
      const { id, port } = welderCommunication.modbus_conf
      // Of the bus settings just these two are checked; neither the address nor the pins are.
      if (!isWhole(id, 1000) || !isWhole(port, 65535)) throw outOfRange()
      return set({ welderCommunication })
    },

    'POST /api/welding/welder/ios': ({ type, isInput }) =>
      signals.all
        .filter(({ interfaceType }) => interfaceType === InterfaceType.standard)
        .filter((one) => one.type === (type ? IoType.ANALOG : IoType.DIGITAL))
        .filter(({ side }) => side === (isInput ? 'input' : 'output'))
        .map(({ name, index }) => ({ name, index })),

    'POST /api/welding/welder/ping/'() {
      welder.ping()
      return true
    },

    'GET /api/welding/welder/welding-curve': curves,
    'POST /api/welding/welder/welding-curve'({ curve }) {
      refuseEmpty(curve.welder_name)
      // withSegments throws for points that don't rise or leave 0 to 10 V, and does so before
      // anything is stored.
      const [old, kept] = [find(curve.welder_name), withSegments(curve)]
      // A known name overwrites its curve in place, a new one goes to the end of the list.
      return old ? replace(old, kept) : set({ welderCurves: [...curves(), kept] })
    },
    'POST /api/welding/welder/welding-curve/rename'({ old_name, name }) {
      const old = named(old_name)
      refuseEmpty(name)
      // This also refuses a curve's own present name, since find meets the curve itself.
      if (find(name)) throw new Refusal(400, 'The name is already used', '名称已被使用')
      return replace(old, { ...old, welder_name: name })
    },
    'POST /api/welding/welder/welding-curve/delete': ({ name }) => replace(named(name)),
  }
}
