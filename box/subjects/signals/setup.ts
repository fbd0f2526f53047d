/*
 * Answers the two requests that change a signal's settings: its name, and who may set it by hand.
 * Both leave the change to `signals.configure`, which refuses a name in use and updates the
 * installation.
 */
import { HAND_SETTINGS, InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import type { SignalSetting } from './table'

/** Names, and who may set an output by hand. */
export const setup = ({ signals }: Box): Routes => ({
  'PUT /api/installation/general/io/rename'({ name, newName }) {
    // Checked before anything changes. An unknown name is already refused by `named`.
    if (signals.named(name).interfaceType === InterfaceType.modbus)
      throw new Refusal(400, 'It is renamed on the Modbus page', '请在 Modbus 页面中重命名')
    signals.configure(name, { name: newName })
    return true
  },
  'PUT /api/installation/general/io/setEnable'({ name, enable }) {
    // The status is the setting's position in `HAND_SETTINGS`.
    const enableStatus = HAND_SETTINGS.indexOf(enable) as SignalSetting['enableStatus']
    // Looking among the outputs alone refuses the name of an input.
    signals.configure(signals.named(name, 'output').name, { enableStatus })
    return true
  },
})
