/*
 * Supplies what a new node starts with: the default craft, the default multi-pass set with its
 * crafts resolved, and the laser settings. Those settings live in one module variable that two
 * independent requests fill, while a second variable holds the promise of the latest round.
 * Whoever needs fresh values awaits that promise first, because nodeDefaults takes whatever is
 * there at the moment of the call.
 */
import { $service } from '@/link/api/service'
import { weldingLaserApi } from '@/shared/paths/welding'
import type { EditWeldParam } from '@/shared/wire/welding-crafts'
import { t } from '@/texts'
import { catalogue } from '../crafts/catalogue'
import type { NodeDefaults } from '../seams/node-edits'
import { withCrafts } from '../seams/resolve'
import type { LaserParam } from '../seams/stored'

// What new nodes get.

const COMPENSATION = 0.01 // ms

let laser: LaserParam = {
  laser_channel: 0,
  laser_seek_holdtime: 0,
  laser_seek_wait_time: 0,
  laser_until_speed: 0,
  laser_track_compensation_period: COMPENSATION,
  laser_pretrack_speed: 0,
  laser_filter_type: 0,
  laser_filter_window_size: 0,
  laser_tcp_cache_size: 0,
  laser_match_pose_offset_time: 0,
}
let reading: Promise<unknown> | undefined

async function readChannel() {
  const { task_number } = await $service(weldingLaserApi.connectParams, 'get')
  // The spread runs after the await, so whichever of the two requests answers last keeps the
  // fields the other has stored.
  laser = { ...laser, laser_channel: task_number ?? 0 }
}

async function readValues() {
  const values = await $service(weldingLaserApi.defaultParams, 'get')
  laser = {
    ...laser,
    laser_seek_holdtime: values.hold_time ?? 0,
    laser_seek_wait_time: values.wait_time ?? 0,
    laser_until_speed: values.until_speed ?? 0,
    laser_track_compensation_period: values.compensation_period ?? COMPENSATION,
    laser_pretrack_speed: values.preheating_speed ?? 0,
    laser_filter_type: values.filter_type ?? 0,
    laser_filter_window_size: values.filter_window_size ?? 0,
    laser_tcp_cache_size: values.tcp_cache_size ?? 0,
    laser_match_pose_offset_time: values.match_pose_offset_time ?? 0,
  }
}

/** After a failure, which is shown, those from before stay. */
export const readLaserDefaults = () =>
  void (reading = Promise.allSettled([readChannel(), readValues()]))

/**
 * Undefined before the first read, so awaiting it then does not wait for a request. A failed
 * request does not reject it, since allSettled absorbs that.
 */
export const laserDefaultsRead = () => reading

const defaultCraft = () => catalogue.value.crafts?.find(({ hasDefault }) => hasDefault)

export function nodeDefaults(): NodeDefaults {
  const known = catalogue.value
  // Without a default set, passes stays undefined.
  const record = known.sets?.find(({ hasDefault }) => hasDefault)?.record
  return { craft: defaultCraft(), passes: record ? withCrafts(record, known) : undefined, laser }
}

/** A craft of the node's own begins as the default one. */
export function customSkill(): EditWeldParam | undefined {
  const craft = defaultCraft()
  const name = t('weldingNameSpace.Custom Skill')
  return craft && { ...craft, name, uuid: '', hasDefault: false }
}
