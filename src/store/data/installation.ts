import type { Track } from '@/shared/program/track'
import { key } from '../key'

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

/** What the installation, the Move screen and the 3D view share. Poses are in metres and radians. */
export const installation = {
  installationDataIsChange: key(false),
  installationSafetyIsChange: key(false, false),
  cachePlanesList: key<Plane[]>([]),
  cacheBoxesList: key<Box[]>([]),
  // The frame is only kept: the views of all screens take the tool from here.
  robotModelCurIns: key({
    currentFeature: 'View',
    currentFeaturePose: [0, 0, 0, 0, 0, 0],
    currentTcpOffset: [0, 0, 0, 0, 0, 0],
  }),
  base_to_view_: key<number[]>([]), // the base in the frame of the view
  previewTcp: key<number[]>([]),
  recFileData: key<Track | null>(null), // just recorded, not saved yet
}
