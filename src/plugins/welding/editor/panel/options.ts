import { t } from '@/texts'
import type { PointRef } from '../../seams/edited'

/** Crafts or multi-pass sets by name, with the default one marked. */
export const namedOptions = (
  list: { name: string; hasDefault: unknown; disabled?: boolean }[] = [],
) =>
  list.map(({ name, hasDefault, disabled }) => ({
    value: name,
    label: name,
    disabled,
    ...(!!hasDefault && { icon: 'success' as const, note: t('Default') }),
  }))

/** By id, since two may have one name. `none` is the label of an entry before them that stands for no point. */
export const pointOptions = (points: readonly PointRef[], none?: string) => [
  ...(none ? [{ value: '', label: none }] : []),
  ...points.map(({ id, name }) => ({ value: id, label: name })),
]

export const pointWithId = (points: readonly PointRef[], id: string) =>
  points.find((point) => point.id === id)
