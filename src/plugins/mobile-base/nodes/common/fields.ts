import { float64, named } from '@/program/model/fields'

/** A document has the empty text until it is set, which reads as NaN. */
export const unsetNumber = () => float64(NaN, { inDocument: [NaN, ''] })

/** The variable is made when the node's form is first shown. A copy of the node shares it. */
export const resultVariable = () => named('variable', { isMadeLater: true })

/** A document keeps what was taught beside its name. */
export const taughtPoint = (field: string, { isMadeLater = false } = {}) =>
  named('waypoint', {
    isMadeLater,
    isNewOnPaste: !isMadeLater,
    dataKey: () => `Waypoint_${field}_data`,
  })
