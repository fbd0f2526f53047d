import { computed } from 'vue'
import { useScope } from '@/kit/scope'
import { HttpError } from '@/link/api/http'
import { $service, Refusal } from '@/link/api/service'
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

/** What the seams of a job refer to. Of a part that isn't set nothing is known, so nothing of it counts as deleted. */
export interface Catalogue {
  crafts?: EditWeldParam[]
  /** The sets with their passes, which only name crafts. One without a `record` can't be chosen. */
  sets?: (MultiPassSet & { record: MultiPassRecord | null })[]
  motion?: WeldMotionParams | null
  referencePoints?: ReferencePoint[]
}

type Options = { signal: AbortSignal; silent?: boolean }

export const readCrafts = (options: Options) =>
  $service(weldingCraftApi.getCraftParams, 'post', {}, options)

export const readMotion = (options: Options) =>
  $service(weldingCraftApi.getMotionParams, 'get', undefined, options)

export const readSets = (options: Options) =>
  $service(weldingMultiPassApi.multiPassAllNames, 'get', undefined, options)

/** The backend has answered, so asking again gives nothing else. */
const isAnswered = (error: unknown) =>
  error instanceof Refusal || (error instanceof Error && error.cause instanceof HttpError)

async function readRecord(name: string, options: Options) {
  const { multiPassChannelParameter } = weldingMultiPassApi
  try {
    return await $service(multiPassChannelParameter, 'post', { name }, options)
  } catch (error) {
    if (isAnswered(error)) return null // the other sets can be used
    throw error
  }
}

async function readSetsWithPasses(options: Options) {
  const withRecord = async (set: MultiPassSet) => ({
    ...set,
    record: await readRecord(set.name, options),
  })
  return Promise.all((await readSets(options)).map(withRecord))
}

const { referencePointList } = weldingReferencePointApi

/** Each part is read, and read again after a failure, by itself. */
export const parts = {
  crafts: sharedValue(async (options) => (await readCrafts(options)).map(flatCraft)),
  sets: sharedValue(readSetsWithPasses),
  motion: sharedValue(readMotion),
  referencePoints: sharedValue(
    async (options) => (await $service(referencePointList, 'get', undefined, options)) ?? [],
  ),
}
const all = Object.values(parts)

const known = computed((): Catalogue => {
  const { crafts, sets, motion, referencePoints } = parts
  return {
    crafts: crafts.value,
    sets: sets.value,
    motion: motion.value,
    referencePoints: referencePoints.value,
  }
})

function follow() {
  const stops = all.map((part) => part.follow())
  return () => stops.forEach((stop) => stop())
}

/** All parts together, used like any other value of the installation. */
export const catalogue = {
  get value() {
    return known.value
  },
  get loading() {
    return all.some((part) => part.loading)
  },
  /** Who has changed a part of it calls this. */
  reload: () => Promise.all(all.map((part) => part.reload())),
  /** Waits for what is being read. A part that fails stays unknown. */
  settled: () => Promise.allSettled(all.map((part) => part.latest())),
  follow,
  use: () => void useScope().own(follow),
}
