import { HAND_SETTINGS } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import type { SignalSetting } from './table'

/** Names, and who may set an output by hand. */
export const setup = ({ signals }: Box): Routes => ({
  'PUT /api/installation/general/io/rename'({ name, newName }) {
    signals.configure(name, { name: newName })
    return true
  },
  'PUT /api/installation/general/io/setEnable'({ name, enable }) {
    const enableStatus = HAND_SETTINGS.indexOf(enable) as SignalSetting['enableStatus']
    signals.configure(signals.named(name, 'output').name, { enableStatus })
    return true
  },
})
