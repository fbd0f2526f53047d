/*
 * Builds programs for an arm on a mobile base: a round trip between stations, and a harvest that
 * drives, looks, picks and unloads. The harvest steps hand results on through variables, so the
 * name that one node writes must be the name that the next condition reads.
 */
import type { Values } from '@/program/model/fields'
import { withRoute } from '@/plugins/mobile-base/nodes/line-following/route'
import { stationOf } from '../subjects/base-tasks/ways'
import { expr, main, node, point, times, type Plan } from './build'

/**
 * The blank fields that `withRoute` starts from. Values given to `driveTo` are laid on last and
 * win over the route.
 */
const NO_ROUTE = { advanced_point: '', path: '', route_planning_stations: '', expression: [] }

/** The last station is the target. */
export const driveTo = (stations: string[], values?: Values) =>
  node('Vuroagv', { ...withRoute(NO_ROUTE, stations.map(stationOf)), ...values })

const LOOK = point('Look at fruit', 0.3, 0.4, 0.45)
/**
 * The keys are field names of the pick node. `picking` takes both its name fields and its taught
 * points from this table, so the two can't get out of step. The bottom lies midway between the
 * corners in y, 100 mm lower.
 */
const BIN = {
  corner_pose_1: point('Bin left', 0.45, -0.05, 0.3),
  corner_pose_4: point('Bin right', 0.45, -0.25, 0.3),
  center_bottom_pose: point('Bin bottom', 0.45, -0.15, 0.2),
}

/**
 * The node holds just the name of the waypoint; the list beside it is what gets the point stored
 * with the program.
 */
const inspection: Plan = {
  ...node('VuroVisionInspection', { inspection_waypoint: LOOK.name, result_variable: 'ripe' }),
  waypoints: [LOOK],
}

/** Into a bin of two places. */
export const picking: Plan = {
  ...node('VuroVisionPick', {
    rows: '1',
    cols: '2',
    ...Object.fromEntries(Object.entries(BIN).map(([field, { name }]) => [field, name])),
    need_unload_flag_variable: 'full',
    prune_io_channel: 'DO00',
    prune_io_level: true,
    basket_change_io_channel: 'DO01',
    basket_change_io_level: true,
  }),
  waypoints: Object.values(BIN),
}

const when = (condition: string, ...steps: Plan[]) =>
  node('If', { expression: expr(condition) }, ...steps)
/**
 * The harvest lifts to 400 before its rounds and goes back to 0 before it drives off to unload.
 */
const lift = (height: number) => node('VuroRisingBollards', { height, speed: 200 })

/**
 * In each of up to five rounds `found` leads to the inspection, which sets `ripe`, and that leads
 * to the pick, which sets `full`. A full bin ends the loop early.
 */
export const mobileBaseExamples = {
  '/mobile-base/round-trip.pro': [
    main(
      node('VuroRecharge', { auto_undock_station: 'Standby' }),
      driveTo(['A2', 'B3', 'Unload', 'Home']),
      node('VuroRelocation', { station_name: 'Home', ...stationOf('Home').pose }),
    ),
  ],
  '/mobile-base/harvest.pro': [
    main(
      driveTo(['B1', 'Rail']),
      node('VuroAlignRailway'),
      lift(400),
      times(
        5,
        node('VuroOpenLoop', { linear_speed: 0.5, vision_distance: 1, vision_result: 'found' }),
        when('$found', inspection, when('$ripe', picking)),
        when('$full', node('Break')),
      ),
      lift(0),
      node('VuroBasketUnload', { unload_station: 'Unload' }),
    ),
  ],
}
