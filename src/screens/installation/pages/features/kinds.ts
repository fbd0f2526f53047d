/*
 * Tells the kind of a feature, which selects its icon, and the title to show for it.
 */
import type { IconName } from '@/kit/icons'
import { isFixed, nameOfFrame } from '@/shared/robot/features'
import type { Feature } from '@/shared/wire/installation'
import { nameText } from '@/texts'

export const ICONS = {
  Base: 'base',
  Tool: 'tool',
  Point: 'waypoint',
  Line: 'path',
  Plane: 'safety-plane',
} satisfies Record<string, IconName>
type Kind = keyof typeof ICONS

/**
 * The points decide: a third one makes a plane, a second without a third a line. Fixed frames come
 * first, as they go by name.
 */
export function kindOf(feature: Feature): Kind {
  if (isFixed(feature)) return nameOfFrame(feature) as Kind
  if (feature.point3) return 'Plane'
  return feature.point2 ? 'Line' : 'Point'
}

export const titleOf = (feature: Feature) =>
  isFixed(feature) ? nameText(nameOfFrame(feature)) : feature.name
