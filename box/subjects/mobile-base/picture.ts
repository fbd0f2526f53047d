/*
 * Draws the hall as a grey PNG, by hand and without an image library. Each cell of the grid is
 * classed by its centre, and the rows are packed into the chunks that the format asks for. The
 * result is kept, as the hall does not change.
 */
import { crc32, deflateSync } from 'node:zlib'
import type { MapPoint } from '@/shared/wire/mobile-base'
import { BLOCKS, FLOOR, GRID, WALLS } from './hall'
import { distanceToSegments, isInPolygon } from './plane'

const Grey = { wall: 0, unknown: 127, free: 255 }
const PNG_SIGNATURE = Buffer.from('89504e470d0a1a0a', 'hex')

function greyAt(point: MapPoint) {
  // Walls come first, as they lie on the edge of the floor. Cells on both sides of a line are
  // within 0.05 m, so it is two pixels thick.
  if (distanceToSegments(point, WALLS) < GRID.resolution) return Grey.wall
  const isFree = isInPolygon(point, FLOOR) && !BLOCKS.some((block) => isInPolygon(point, block))
  return isFree ? Grey.free : Grey.unknown
}

function numbers(...values: number[]) {
  const bytes = Buffer.alloc(4 * values.length)
  values.forEach((value, i) => bytes.writeUInt32BE(value, 4 * i))
  return bytes
}

function chunk(name: string, ...parts: Uint8Array[]) {
  const body = Buffer.concat([Buffer.from(name), ...parts])
  // The length counts the data alone, while the checksum covers the name too.
  return Buffer.concat([numbers(body.length - name.length), body, numbers(crc32(body))])
}

function draw() {
  const { width, height, resolution, origin } = GRID
  const rows = Buffer.alloc((width + 1) * height) // each begins with 0: no filter
  for (let row = 0; row < height; row++) {
    // Pictures begin at the top, but y grows upwards: row 0 is y 11.975, the last row -1.975.
    const y = origin.y + (height - row - 0.5) * resolution
    for (let column = 0; column < width; column++)
      rows[row * (width + 1) + 1 + column] = greyAt({
        x: origin.x + (column + 0.5) * resolution,
        y,
      })
  }
  const file = Buffer.concat([
    PNG_SIGNATURE,
    chunk('IHDR', numbers(width, height), Uint8Array.of(8, 0, 0, 0, 0)), // 8 bits of grey
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND'),
  ])
  return `data:image/png;base64,${file.toString('base64')}`
}

let picture: string | undefined

/** The picture has one pixel a cell. */
export const pictureOfHall = () => (picture ??= draw())
