import type { ExternalAxisRecord } from './installation'
import type { Code } from './robot'

/** A positioner turns, in rad. A linear guide slides, in m. */
export const ExternalAxisType = { ROTATE: 0, LINE: 1 } as const
export type ExternalAxisType = (typeof ExternalAxisType)[keyof typeof ExternalAxisType]

/** The `groupId` of the first group, which holds every axis. */
export const ALL_AXES = 'All'

/** An axis that the controller knows. */
export interface ControllerAxisEntry {
  name: string
  /** The number before its name. */
  index: number
  type: number | string | null
  /** The axis is working. */
  status: boolean
  /** The installation has it. */
  isAdd: boolean
  groupNames: string[]
}

export type AxisSettings = Pick<
  ExternalAxisRecord,
  'featureId' | 'minDistance' | 'maxDistance' | 'maxSpeed' | 'maxAcc' | 'tickPerMeter'
>

interface AxisInGroup {
  axisId: string
  groupId: string
}

declare global {
  interface BoxApi {
    'GET /api/installation/general/external-axis/query-all-from-control': () => ControllerAxisEntry[]
    'POST /api/installation/general/external-axis/update': (
      axis: { name: string; type?: ExternalAxisType } & Partial<AxisSettings>,
    ) => void
    'POST /api/installation/general/external-axis/group/add-axis': (added: {
      groupId: string
      axisName: string
    }) => void
    /** Gives its id. */
    'POST /api/installation/general/external-axis/group/add-axis-v2': (added: {
      groupId: string
      axisName: string
      axisType: ExternalAxisType
    }) => string
    'POST /api/installation/general/external-axis/group/delete-axis': (gone: AxisInGroup) => void
    /** From every group that holds it. */
    'POST /api/installation/general/external-axis/group/delete-axis-from-all': (
      gone: AxisInGroup,
    ) => void
    'POST /api/installation/general/external-axis/group/new': (group: { newName: string }) => void
    'POST /api/installation/general/external-axis/group/update-name': (group: {
      groupId: string
      newName: string
    }) => void
    'POST /api/installation/general/external-axis/group/update-config': (group: {
      axisGroupName: string
      primaryAxisName: string
    }) => void
    'POST /api/installation/general/external-axis/group/delete': (group: {
      groupId: string
    }) => void
  }
}

declare module './robot' {
  interface AxisInterface {
    /** Where it stands becomes its zero. */
    setExtAxisZero(): Promise<Code>
  }
}
