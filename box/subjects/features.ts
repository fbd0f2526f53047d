/*
 * Describes the coordinate features of the box from one fixed list: Base, Tool, a table point and
 * a rail through two points. The name list and both routes read `installation.data.features` at
 * each call, so they follow whatever the installation holds at that moment.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Feature } from '@/shared/wire/installation'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    features: Feature[]
  }
}

/**
 * Gives a defined point, so an entry of another type must set `type` after the spread, or 'Point'
 * would win.
 */
const point = (id: string, name: string, pose: number[]): Feature => ({
  id,
  name,
  type: 'Point',
  hasDefined: true,
  pose,
  tcpOffset: NO_OFFSET,
})

export default subject({
  installation: {
    features: [
      { ...point('base', 'Base', NO_OFFSET), type: 'Base' },
      { ...point('tool', 'Tool', NO_OFFSET), type: 'Tool' },
      point('table', 'Table', [0.45, -0.2, 0, 0, 0, Math.PI / 2]),
      {
        ...point('rail', 'Rail', NO_OFFSET),
        type: 'Line',
        point1: point('rail-1', 'Rail_1', NO_OFFSET),
        point2: point('rail-2', 'Rail_2', [0.5, 0, 0, 0, 0, 0]),
      },
    ],
  },
  names: ({ installation }) => ({
    feature: () =>
      installation.data.features.filter(({ hasDefined }) => hasDefined).map(({ name }) => name),
  }),
  // The query's `hasDefined` is text: 'true' hides undefined features, and anything else lists
  // them all.
  routes: ({ installation }) => ({
    'GET /api/installation/general/features/all': ({ hasDefined }) =>
      installation.data.features.filter((feature) => feature.hasDefined || hasDefined !== 'true'),
    'GET /api/installation/general/features/getByName': ({ name }) =>
      installation.data.features.find((feature) => feature.name === name) ?? null,
  }),
})
