/*
 * Prepares the data of the gripper dialog: an empty entry, one filled from an existing gripper,
 * and the values that follow from a model of the catalog. `setupIn` cuts an entry down to the
 * fields of a setup, and `missingFieldText` tells what has yet to be filled in.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { GripperCatalogNode, GripperConfig, GripperSetup } from '@/shared/wire/grippers'
import type { TextKey } from '@/texts/rows'

/** What the dialog edits. */
export interface Entry extends GripperSetup {
  brand: string
  series: string
  /**
   * Held as text, so that an empty field can stand for no ID.
   */
  slaveId: string
}

export const NEW_ENTRY: Entry = {
  name: '',
  brand: '',
  series: '',
  model: '',
  deviceName: '',
  slaveId: '',
  mountPose: NO_OFFSET,
  enableCollision: true,
}

/**
 * The spread comes first so that the lines after it can override it. An ID of 5 becomes '5', while
 * 0 or none leaves the field empty; a mount pose without exactly six values gives way to no
 * offset.
 */
export const entryOf = (gripper: GripperConfig): Entry => ({
  ...setupIn(gripper),
  brand: gripper.modelInfo?.brand ?? '',
  series: gripper.modelInfo?.series ?? '',
  slaveId: String(gripper.slaveId || ''),
  mountPose: gripper.mountPose?.length === 6 ? gripper.mountPose : NO_OFFSET,
})

/**
 * Picks the fields by name, so brand and series, or whatever else a passed gripper carries, stay
 * out of the result.
 */
export function setupIn(entry: GripperSetup): GripperSetup {
  const { name, model, deviceName, slaveId, mountPose, enableCollision } = entry
  return { name, model, deviceName, slaveId, mountPose, enableCollision }
}

/**
 * An unknown id gives an empty list, so a lookup one level down needs no check of its own.
 */
export const childrenOf = (nodes: GripperCatalogNode[], id: string) =>
  nodes.find((node) => node.id === id)?.children ?? []

/** What follows from a model, or from having none. Name and serial port stay. */
export const defaultsOf = (model?: GripperCatalogNode) => ({
  model: model?.id ?? '',
  mountPose: model?.mountPose ?? NO_OFFSET,
  enableCollision: !!model?.urdf,
  slaveId: String(model?.slave_id ?? ''),
})

/**
 * The order is the order of asking: with brand and series filled in but model and port empty, the
 * text for the model comes first.
 */
const NEEDED = [
  ['brand', 'gripper.Select Brand'],
  ['series', 'gripper.Select Series'],
  ['model', 'gripper.Select Model'],
  ['deviceName', 'Select or Enter Serial Port'],
  ['slaveId', 'Select or Enter Device ID'],
] as const satisfies [keyof Entry, TextKey][]

/** Asks for the first field that is still empty. */
export const missingFieldText = (entry: Entry) => NEEDED.find(([field]) => !entry[field])?.[1]

export const DEVICE_ID = { min: 1, max: 255, onlyInteger: true, onlyPositive: true }
