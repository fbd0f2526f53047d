/*
 * Describes the safety settings as tabs of text tables, filled either from what the controller has
 * in force or from what the installation holds. Reading a tab picks one of its two requests by the
 * source, awaits the data and hands it to one table builder, so both sources come out in the same
 * layout. Cells are finished strings, so a table must be read again after the language or the
 * units change, while titles and columns stay text keys. The tab looked at last is kept in one
 * object that all importers share.
 */
import { $service } from '@/link/api/service'
import { getToolPositionData } from '@/link/installation/scene'
import { filterWaypointNum } from '@/shared/formats/format'
import {
  safetyIoApi,
  safetyObstacleApi,
  safetyPlaneApi,
  safetyHomeApi,
  safetyJointLimitsApi,
  safetyRobotLimitsApi,
  safetySsbApi,
} from '@/shared/paths'
import { safetyInputName, safetyOutputName } from '@/shared/robot/io-actions/safety'
import * as quantities from '@/shared/formats/units'
import type { SafetyPlane } from '@/shared/wire/installation'
import { has } from '@/store/has'
import { measuredText, units } from '@/store/units'
import { nameText, t, tr } from '@/texts'
import type { TextKey } from '@/texts/rows'
import { limitRows } from './limit-rows'

/** What is in force on the controller, or what the installation holds and may still be applied. */
export type SafetySource = 'inForce' | 'edited'

export interface SafetyTable {
  title?: TextKey
  columns: TextKey[]
  rows: string[][]
}

/**
 * Both requests must give the same Data, because one `tables` serves them both. A tab without
 * `isOffered` is offered.
 */
interface Tab<Data> {
  name: TextKey
  inForce(): Promise<Data>
  edited(): Promise<Data>
  tables(data: Data): SafetyTable[]
  isOffered?(): boolean
}
/**
 * Data is inferred anew for each tab and hidden behind `read`, so tabs with quite different
 * answers fit into one list.
 */
const tab = <Data>(tab: Tab<Data>) => ({
  name: tab.name,
  isOffered: tab.isOffered ?? (() => true),
  // The values of SafetySource are the very names of the two request methods, so they can only be
  // renamed together. A failed request rejects to the caller.
  read: async (source: SafetySource) => tab.tables(await tab[source]()),
})

const show = (value: number, quantity: quantities.Quantity) =>
  quantities.show(value, quantity, units.value)
const angle = (value: number) => measuredText(value, quantities.angle)
const yesNo = (is: unknown) => (is ? t('Yes') : t('No'))

/** One row a joint. */
const byJoint = (values: number[], cells: (joint: number) => string[]) =>
  values.map((_, joint) => [t('Joint%1', joint + 1), ...cells(joint)])

/** A short list in one line, a long one with one value a line. */
function listText(values: readonly (number | string)[]) {
  const text = JSON.stringify(values.map(filterWaypointNum))
  // '[100,200,300]' has 13 characters and stays in one line; '[0.1,0.2,0.35]' has 14 and is broken
  // after each comma into three.
  return text.length <= 13 ? text : text.replaceAll(',', ',\n')
}

/**
 * In the order of the last three plane columns. A plane with BOTH shows its parameters under
 * Normal and Reduced, and zeros under Trigger reduced.
 */
const planeColumns: SafetyPlane['restriction'][][] = [
  ['NORMAL', 'BOTH'],
  ['REDUCED', 'BOTH'],
  ['TRIGGER_REDUCED_MODE'],
]

export const tabs = [
  tab({
    name: 'Robot Limits',
    inForce: () => $service(safetySsbApi.robotLimits, 'get'),
    // Only the `current` part of this answer has the two lists that the table needs.
    edited: async () => (await $service(safetyRobotLimitsApi.getRobotLimits, 'get')).current,
    // Lists and titles are matched by index alone: `normal[0]` is shown as Power. The limits that
    // can't be edited are listed too.
    tables: ({ normal, reduced }) => [
      {
        columns: ['Limit', 'Normal', 'Reduced'],
        rows: limitRows.map(({ title, quantity }, row) => [
          t(title),
          measuredText(normal[row], quantity),
          measuredText(reduced[row], quantity),
        ]),
      },
    ],
  }),
  tab({
    name: 'Joint Position',
    inForce: () => $service(safetySsbApi.position, 'get'),
    // The same request serves the Joint Speed tab: the edited positions and speeds come in one
    // answer, those in force in two.
    edited: () => $service(safetyJointLimitsApi.getJointLimits, 'get'),
    tables: ({ normalMin, normalMax, reducedMin, reducedMax }) => [
      {
        columns: ['Joint', 'Normal', 'Reduced'],
        rows: byJoint(normalMin, (joint) => [
          `${angle(normalMin[joint])} : ${angle(normalMax[joint])}`,
          `${angle(reducedMin[joint])} : ${angle(reducedMax[joint])}`,
        ]),
      },
    ],
  }),
  tab({
    name: 'Joint Speed',
    inForce: () => $service(safetySsbApi.speed, 'get'),
    edited: () => $service(safetyJointLimitsApi.getJointLimits, 'get'),
    tables: ({ speedlimitNormal, speedlimitReduced }) => [
      {
        columns: ['Joint', 'Normal', 'Reduced'],
        rows: byJoint(speedlimitNormal, (joint) => [
          measuredText(speedlimitNormal[joint], quantities.angularSpeed),
          measuredText(speedlimitReduced[joint], quantities.angularSpeed),
        ]),
      },
    ],
  }),
  tab({
    name: 'I/O',
    inForce: () => $service(safetySsbApi.safeIo, 'get'),
    edited: () => $service(safetyIoApi.getIOList, 'get'),
    tables: ({ inputIoSetting, outputIoSetting }) => [
      {
        title: 'Input',
        columns: ['Function Assignment', 'I/O'],
        rows: inputIoSetting.map((io) => [tr(safetyInputName(io)), nameText(io.ioName)]),
      },
      {
        title: 'Output',
        columns: ['Function Assignment', 'I/O', 'OSSD'],
        rows: outputIoSetting.map((io) => [tr(safetyOutputName(io)), nameText(io.ioName), t('No')]),
      },
    ],
  }),
  tab({
    name: 'Safe Home',
    inForce: () => $service(safetySsbApi.safeHome, 'get'),
    edited: () => $service(safetyHomeApi.getSafeHome, 'get'),
    tables: ({ safetyHome }) => [
      {
        columns: ['Joint', 'Position'],
        rows: byJoint(safetyHome, (joint) => [angle(safetyHome[joint])]),
      },
    ],
  }),
  tab({
    name: 'Planes',
    inForce: () => $service(safetySsbApi.getPlaneSsb, 'get'),
    edited: () => $service(safetyPlaneApi.getPlaneList, 'get'),
    // A plane without a feature or with DISABLED gets no row.
    tables: (planes) => [
      {
        columns: ['Plane', 'Restrict elbow', 'Normal', 'Reduced', 'Trigger reduced'],
        rows: planes
          .filter(({ feature_id, restriction }) => feature_id && restriction !== 'DISABLED')
          .map(({ plane_name, restrict_elbow, restriction, parameter }) => [
            nameText(plane_name),
            yesNo(restrict_elbow),
            ...planeColumns.map((kinds) =>
              listText(kinds.includes(restriction) ? parameter : [0, 0, 0, 0]),
            ),
          ]),
      },
    ],
  }),
  tab({
    name: 'ObstacleMarker',
    inForce: () => $service(safetySsbApi.getObstacleSsb, 'get'),
    edited: () => $service(safetyObstacleApi.getObstacleList, 'get'),
    tables: (obstacles) => [
      {
        columns: ['Obstacle marker', 'Restrict elbow', 'original point', 'size'],
        rows: obstacles
          .filter(({ feature_id, disable }) => feature_id && !disable)
          .map(({ name, restrict_elbow, pose, size }) => [
            nameText(name),
            yesNo(restrict_elbow),
            listText(pose),
            listText(size),
          ]),
      },
    ],
  }),
  tab({
    name: 'Tool Position',
    // Looked up at each call, so a later change of `has.toolPositions` counts.
    isOffered: () => has.toolPositions,
    inForce: () => $service(safetySsbApi.getToolPositionSsb, 'get'),
    edited: () => getToolPositionData(),
    // The coordinates are shown as bare numbers, and their common unit follows once behind the
    // bracket.
    tables: (tools) => [
      {
        columns: ['Tool', 'Center', 'Radius'],
        rows: tools.map(({ toolName, position, toolRadius }) => [
          nameText(toolName),
          `[${position.map((value) => show(value, quantities.length)).join(', ')}] ${quantities.length(units.value).unit}`,
          measuredText(toolRadius, quantities.length),
        ]),
      },
    ],
  }),
]

/** Where the operator looked last. */
export const lastTab = { name: '' }
