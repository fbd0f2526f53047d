import { clamp } from '@/shared/formats/numbers'

interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

export const GAP = 8

export type Side = 'below' | 'above' | 'right' | 'left'

/**
 * Where a panel stands: at the wanted side of its field, else under it, else above it, else beside it, and
 * always whole in what is seen of the window. It hangs from its lower edge, so a message on top of the keys does
 * not move them.
 */
export function placeBeside(
  field: Box,
  panel: { width: number; height: number },
  seen: Box,
  side: Side = 'below',
) {
  const centred = (field.left + field.right - panel.width) / 2
  const level = (field.top + field.bottom + panel.height) / 2
  const sides = {
    below: { left: centred, bottom: field.bottom + GAP + panel.height },
    above: { left: centred, bottom: field.top - GAP },
    right: { left: field.right + GAP, bottom: level },
    left: { left: field.left - GAP - panel.width, bottom: level },
  }
  const places = [sides[side], ...Object.values(sides)]
  const inside = places.map(({ left, bottom }) => ({
    left: clamp(left, seen.left + GAP, seen.right - GAP - panel.width),
    bottom: clamp(bottom, seen.top + GAP + panel.height, seen.bottom - GAP),
  }))
  const covers = ({ left, bottom }: (typeof inside)[number]) =>
    left < field.right &&
    left + panel.width > field.left &&
    bottom > field.top &&
    bottom - panel.height < field.bottom
  return inside.find((place) => !covers(place)) ?? inside[0]
}
