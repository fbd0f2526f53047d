import { $service } from '@/link/api/service'
import { sharedValue } from '@/link/installation/shared-value'
import {
  weldingCraftApi,
  weldingMultiPassApi,
  weldingReferencePointApi,
} from '@/shared/paths/welding'
import type { ReferencePoint } from '@/shared/wire/welding-cell'
import type {
  EditWeldParam,
  MultiPassRecord,
  MultiPassSet,
  WeldMotionParams,
} from '@/shared/wire/welding-crafts'
import { flatCraft } from './fields'

declare global {
  interface BusEvents {
    /** A weld with the craft of this name now takes another way. It is the name before the edit. */
    welding_editWeldParam: string
    /** A pass was saved in the set of this name. */
    welding_editMpParam: string
  }
}

export interface Catalogue {
  crafts: EditWeldParam[]
  /** Each with its passes, whose crafts are as the box names them. */
  sets: (MultiPassSet & { record: MultiPassRecord })[]
  motion: WeldMotionParams
  referencePoints: ReferencePoint[]
}

type Options = { signal: AbortSignal; silent?: boolean }

export const readCrafts = (options: Options) =>
  $service(weldingCraftApi.getCraftParams, 'post', {}, options)

export const readMotion = (options: Options) =>
  $service(weldingCraftApi.getMotionParams, 'get', undefined, options)

export const readSets = (options: Options) =>
  $service(weldingMultiPassApi.multiPassAllNames, 'get', undefined, options)

async function readSetsWithPasses(options: Options) {
  const { multiPassChannelParameter } = weldingMultiPassApi
  const withRecord = async (set: MultiPassSet) => {
    const record = await $service(multiPassChannelParameter, 'post', { name: set.name }, options)
    if (!record) throw new Error(`The set "${set.name}" has no record`)
    return { ...set, record }
  }
  return Promise.all((await readSets(options)).map(withRecord))
}

/**
 * All that the seams of a job refer to. It is read whole or not at all: after a failed read `value` isn't set, and
 * nothing may count as deleted. Who has changed a part of it calls `reload`.
 */
export const catalogue = sharedValue<Catalogue>(async (options) => {
  const [crafts, sets, motion, referencePoints] = await Promise.all([
    readCrafts(options),
    readSetsWithPasses(options),
    readMotion(options),
    $service(weldingReferencePointApi.referencePointList, 'get', undefined, options),
  ])
  if (!motion) throw new Error('The motion parameters were not told')
  return { crafts: crafts.map(flatCraft), sets, motion, referencePoints: referencePoints ?? [] }
})
