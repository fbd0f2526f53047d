/*
 * Builds the choices for the conveyor's devices, with an entry for no choice in front where that
 * is offered.
 */
import type { ConveyorDeviceType } from '@/shared/wire/conveyors'
import { t, tr } from '@/texts'

export const noChoice = () => ({ value: '' as const, label: `<${t('Select DI')}>` })

export const typeOptions = (types: readonly ConveyorDeviceType[], offersNone?: boolean) => [
  ...(offersNone ? [noChoice()] : []),
  ...types.map(({ name, value }) => ({ value, label: tr(name) })),
]
