import { composed, inverted, plus, rotated, type Frame, type Vector } from '@/shared/geometry/frame'

// A pinhole. All frames are given in the base; x of the camera points to the right of its picture, y down.

const [WIDTH, HEIGHT] = [640, 480]
const FOCAL_LENGTH = 420 // pixels
const NEAREST = 0.02 // m

/** Half the width and half the height of something in the middle of the picture, in pixels. */
export type Window = readonly [number, number]
const WHOLE_PICTURE: Window = [WIDTH / 2, HEIGHT / 2]

/** A flat thing: patches in the x-y plane of its frame, in m. Later ones cover earlier ones. */
export interface Thing {
  frame: Frame
  patches: { corners: Vector[]; colour: string }[]
}

/** The corners of a rectangle about a centre. */
export const rectangle = (width: number, height: number, [x, y]: Vector = [0, 0]): Vector[] => [
  [x - width / 2, y - height / 2],
  [x + width / 2, y - height / 2],
  [x + width / 2, y + height / 2],
  [x - width / 2, y + height / 2],
]

/** A frame as the camera sees it. */
export const seenBy = (camera: Frame, frame: Frame) => composed(inverted(camera), frame)

/** From the middle of the picture. Nothing where a corner isn't in front of the camera. */
function pixelsOf({ place, rotation }: Frame, corners: Vector[]) {
  const points = corners.map(([x, y]) => plus(place, rotated(rotation, [x, y, 0])))
  if (points.some(([, , depth]) => depth < NEAREST)) return undefined
  return points.map(([x, y, depth]) => [(FOCAL_LENGTH * x) / depth, (FOCAL_LENGTH * y) / depth])
}

/** Whether all of it lies in the window. */
export function isInView(camera: Frame, thing: Thing, [right, down] = WHOLE_PICTURE) {
  const corners = thing.patches.flatMap((patch) => patch.corners)
  const pixels = pixelsOf(seenBy(camera, thing.frame), corners)
  return !!pixels?.every(([x, y]) => Math.abs(x) <= right && Math.abs(y) <= down)
}

const rectOf = ([right, down]: Window, look: string) =>
  `<rect x="${-right}" y="${-down}" width="${2 * right}" height="${2 * down}" ${look}/>`

/** An SVG as a data address, which holds no "&". `framed` is drawn in red. */
export function pictureOf(camera: Frame, things: Thing[], framed?: Window) {
  const polygons = things.flatMap(({ frame, patches }) => {
    const seen = seenBy(camera, frame)
    return patches.map(({ corners, colour }) => {
      const points = pixelsOf(seen, corners)?.map((pixel) => pixel.map((at) => at.toFixed(1)))
      return points ? `<polygon points="${points.join(' ')}" fill="${colour}"/>` : ''
    })
  })
  const svg = [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="${-WIDTH / 2} ${-HEIGHT / 2} ${WIDTH} ${HEIGHT}">`,
    rectOf(WHOLE_PICTURE, 'fill="#7d848c"'),
    ...polygons,
    framed ? rectOf(framed, 'fill="none" stroke="red" stroke-width="3"') : '',
    '</svg>',
  ]
  return `data:image/svg+xml;base64,${Buffer.from(svg.join('')).toString('base64')}`
}
