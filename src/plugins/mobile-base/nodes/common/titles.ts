import { placementOf } from '@/program/model/kinds'
import type { Wording } from '@/program/model/world'
import type { ProgramNode } from '@/shared/program/vuro-program'

/** The steering edition has shorter titles for the steps that stand right in the main program. */
export const hasShortTitle = ({ isSteering }: Wording, parent?: ProgramNode) =>
  !!isSteering && !!parent && placementOf(parent).role === 'main'

export const orNotSet = (station: string, { t }: Pick<Wording, 't'>) =>
  station || t('agv_ts_np.Not Set')
