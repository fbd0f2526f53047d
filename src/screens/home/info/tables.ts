import { toFixed } from '@/shared/formats/format'
import type { Kinematics } from '@/shared/wire/robot'
import { t } from '@/texts'
import type { PartVersions } from './read-info'

/** Ids are long: eight characters a line. */
export const inLines = (id: string) => id.match(/.{1,8}/g)?.join('\n') ?? ''

const fields = () =>
  [
    { caption: t('Firmware'), field: 'firmware' },
    { caption: t('Hardware'), field: 'hardware' },
    { caption: 'UUID', field: 'UUID' },
  ] as const

/** A column for each of `count` parts: what isn't known of a part shows as "--". */
export const versionRows = (
  parts: readonly PartVersions[],
  count: number,
  showId = (id: string) => id,
) =>
  fields().map(({ caption, field }) => ({
    caption,
    cells: Array.from({ length: count }, (_, column) => {
      const text = parts[column]?.[field] || '--'
      return field === 'UUID' ? showId(text) : text
    }),
  }))

const parameters = { Theta: 'theta', Beta: 'beta', D: 'd', A: 'a', Alpha: 'alpha' } as const

const short = (value: number) => toFixed(value, 9).replace(/\.?0+$/, '')

/** The values of each joint; `theory` is taken off where only the differences matter. */
export const kinematicsRows = (values?: Kinematics, theory?: Kinematics) =>
  Object.entries(parameters).map(([caption, name]) => ({
    caption,
    cells: (values?.[name] ?? []).map((value, joint) =>
      short(value - (theory?.[name][joint] ?? 0)),
    ),
  }))
