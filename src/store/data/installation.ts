import type { Track } from '@/shared/program/track'
import { lasting, ofBox } from '../key'

interface Plane {
  plane_name: string
  pose: number[]
  color?: string
  opacity?: number
}

interface Box {
  name: string
  width: number
  height: number
  depth: number
  pose: number[]
  color?: string
  opacity?: number
}

/** A control box that the page was connected to. */
export interface BoxVisit {
  address: string
  /** Another one once the box was started anew. */
  serverId: string
}

/** How often it has changed: a save holds only what came before it. */
export const installationChanges = { count: 0 }
function noteChange(isUnsaved: boolean) {
  if (isUnsaved) installationChanges.count++
  return isUnsaved
}

/** What the installation, the Move screen and the 3D view share. Poses are in metres and radians. */
export const installation = {
  installationDataIsChange: { ...lasting(false), read: noteChange },
  installationSafetyIsChange: ofBox(false),
  unsavedInstallations: lasting<BoxVisit[]>([]), // whose control boxes the page has left for another one
  soleUse: lasting<{ address: string; seenAt: number } | null>(null), // see `sole-use.ts`
  cachePlanesList: lasting<Plane[]>([]),
  cacheBoxesList: lasting<Box[]>([]),
  base_to_view_: lasting<number[]>([]), // the base in the frame of the Move screen's view
  previewTcp: lasting<number[]>([]),
  recFileData: lasting<Track | null>(null), // just recorded, not saved yet
  tracksElsewhere: lasting<{ address: string; track: Track }[]>([]), // that of each control box the page has left
}
