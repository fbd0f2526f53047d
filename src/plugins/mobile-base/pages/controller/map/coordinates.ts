import { clamp } from '@/shared/formats/numbers'
import type { AgvMap, MapPoint } from '@/shared/wire/mobile-base'

export interface Size {
  width: number
  height: number
}

/** How the drawing is panned and zoomed: a pixel p is seen at p · k + (x, y). */
export interface Zoom extends MapPoint {
  k: number
}
export const NO_ZOOM: Zoom = { x: 0, y: 0, k: 1 }
const [LEAST_ZOOM, MOST_ZOOM] = [0.25, 10]

/** Where the map's picture lies on the surface, before any zoom. */
export interface Fit extends Size {
  left: number
  top: number
  origin: MapPoint
  pixelsPerMetre: number
}

type Grid = Pick<AgvMap, 'width' | 'height' | 'resolution' | 'origin'>

/** As large as it fits, in the middle. */
export function fitMap(grid: Grid, picture: Size, surface: Size): Fit {
  const scale = Math.min(surface.width / picture.width, surface.height / picture.height)
  const [width, height] = [picture.width * scale, picture.height * scale]
  return {
    width,
    height,
    left: (surface.width - width) / 2,
    top: (surface.height - height) / 2,
    origin: grid.origin,
    pixelsPerMetre: Math.min(width / grid.width, height / grid.height) / grid.resolution,
  }
}

/** The map's origin is the picture's lower left corner. */
export const toPixels = (
  { left, top, height, origin, pixelsPerMetre }: Fit,
  { x, y }: MapPoint,
) => ({
  x: left + (x - origin.x) * pixelsPerMetre,
  y: top + height - (y - origin.y) * pixelsPerMetre,
})

/** The point of the map that is seen there. */
export function visualToPhysical(fit: Fit, zoom: Zoom, seen: MapPoint): MapPoint {
  const { left, top, height, origin, pixelsPerMetre } = fit
  const [x, y] = [(seen.x - zoom.x) / zoom.k, (seen.y - zoom.y) / zoom.k]
  return {
    x: origin.x + (x - left) / pixelsPerMetre,
    y: origin.y + (top + height - y) / pixelsPerMetre,
  }
}

/** What was seen at `from` is seen at `to`, larger by `factor` as far as the limits allow. */
export function zoomed(zoom: Zoom, factor: number, from: MapPoint, to = from): Zoom {
  const k = clamp(zoom.k * factor, LEAST_ZOOM, MOST_ZOOM)
  const growth = k / zoom.k
  return { k, x: to.x - (from.x - zoom.x) * growth, y: to.y - (from.y - zoom.y) * growth }
}

/** For what is drawn around (0, 0) and pointing up: at a pixel, the same size at any zoom, along a heading. */
export const placed = ({ x, y }: MapPoint, k: number, yaw = Math.PI / 2) =>
  `translate(${x} ${y}) scale(${1 / k}) rotate(${90 - (yaw * 180) / Math.PI})`
