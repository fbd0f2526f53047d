/*
 * Defines the Force node, which holds steps and keeps its settings as one list per quantity, in a
 * common axis order.
 */
import { bools, choice, numbers } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { feature, perAxis } from '../common/motion'

export default kind({
  type: { tree: 'ForceNode', document: 'Force' },
  icon: 'forceControl',
  tile: { tab: 'templates', order: 4, label: 'Force Control', gate: { document: 'forceNode' } },
  // The lists have X, Y, Z, RX, RY and RZ.
  fields: {
    control_type: choice(['FRAME', 'POINT', 'MOTION']),
    feature,
    compliance: bools(perAxis(false)),
    speed_limit: numbers([0.15, 0.15, 0.15, 1.0472, 1.0472, 1.0472]), // m/s, rad/s
    wrench: numbers(perAxis(0)), // N, N·m
    stiff_scale: numbers(perAxis(0.5)),
    damp_scale: numbers(perAxis(0.5)),
    env_stiff: numbers(perAxis(0)),
  },
  place: { holds: 'steps' },
  title: (_, { t }) => t('Force Control'),
  // The other fields start with usable lists, so only the feature has to be chosen.
  needs: () => ['feature'],
})
