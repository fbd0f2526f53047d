import { CORNERS, neededCorners } from '@/nodes/pallet/corners'

/** The corners of the bin and the middle of its bottom. */
export const POINTS = [
  { field: 'corner_pose_1', label: 'P1' },
  { field: 'corner_pose_2', label: 'P2' },
  { field: 'corner_pose_3', label: 'P3' },
  { field: 'corner_pose_4', label: 'P4' },
  { field: 'center_bottom_pose', label: 'P5' },
] as const
export type Point = (typeof POINTS)[number]

/** Rows and columns are stored as texts. */
export const countIn = (text: string) => Math.max(1, Math.round(Number(text)) || 1)

/** A bin's corners are needed as those of a pallet are. */
export function neededPoints({ rows, cols }: { rows: string; cols: string }, knowsLines?: boolean) {
  const corners = neededCorners({ row: countIn(rows), column: countIn(cols) }, knowsLines)
  return POINTS.filter((_, place) => !CORNERS[place] || corners.includes(CORNERS[place]))
}
