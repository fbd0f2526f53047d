import type { Colour } from '@/shared/wire/arm-handling'

// The full colours as a ring: from red by yellow, green, cyan, blue and magenta back to red, 255 steps between each two.

export const RING_END = 1529

export function colourAt(place: number): Colour {
  if (place <= 255) return [255, place, 0]
  if (place <= 510) return [510 - place, 255, 0]
  if (place <= 765) return [0, 255, place - 510]
  if (place <= 1020) return [0, 1020 - place, 255]
  if (place <= 1275) return [place - 1020, 0, 255]
  return [255, 0, 1530 - place]
}

/** 0 for a colour that isn't on the ring. */
export function placeOnRing([red, green, blue]: Colour) {
  if (red === 255 && blue === 0) return green
  if (green === 255 && blue === 0) return 510 - red
  if (red === 0 && green === 255) return 510 + blue
  if (red === 0 && blue === 255) return 1020 - green
  if (green === 0 && blue === 255) return 1020 + red
  if (red === 255 && green === 0) return 1530 - blue
  return 0
}

export const cssOf = (colour: Colour) => `rgb(${colour.map(Math.round).join(', ')})`
