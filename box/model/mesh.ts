/*
 * Packs painted meshes into the bytes of a 3DS file, which is a tree of chunks. The innermost
 * chunks are made first, because each head states the length of everything inside it. Materials
 * come before the objects, which refer to them by name.
 */
import type { Mesh } from './skin'

const Chunk = {
  file: 0x4d4d,
  scene: 0x3d3d,
  material: 0xafff,
  materialName: 0xa000,
  materialColour: 0xa020,
  materialShine: 0xa030,
  materialShininess: 0xa040,
  rgb: 0x0011,
  percentage: 0x0030,
  object: 0x4000,
  mesh: 0x4100,
  points: 0x4110,
  faces: 0x4120,
  faceMaterial: 0x4130,
} as const

/**
 * One bit for each of a triangle's three edges, 1 + 2 + 4, marks them all as visible.
 */
const ALL_EDGES = 7

export interface Paint {
  name: string
  colour: number[]
  /** The colour of what it reflects. */
  shine: number[]
  /** In %. */
  shininess: number
}

/** A 3DS file with an object for each painted mesh. The page expects millimetres. */
export const meshFile = (parts: { paint: Paint; mesh: Mesh }[]) => {
  // Compares objects, not names: parts that share a Paint object share one material.
  const paints = new Set(parts.map(({ paint }) => paint))
  return chunk(
    Chunk.file,
    chunk(
      Chunk.scene,
      ...[...paints].map(material),
      ...parts.map(({ paint, mesh }) => object(paint, mesh)),
    ),
  )
}

const material = ({ name, colour, shine, shininess }: Paint) =>
  chunk(
    Chunk.material,
    chunk(Chunk.materialName, text(name)),
    chunk(Chunk.materialColour, chunk(Chunk.rgb, Buffer.from(colour))),
    chunk(Chunk.materialShine, chunk(Chunk.rgb, Buffer.from(shine))),
    chunk(Chunk.materialShininess, chunk(Chunk.percentage, shorts([shininess]))),
  )

const object = (paint: Paint, { points, faces }: Mesh) =>
  chunk(
    Chunk.object,
    text(paint.name),
    chunk(
      Chunk.mesh,
      chunk(Chunk.points, shorts([points.length]), floats(points.flat())),
      chunk(
        Chunk.faces,
        shorts([faces.length, ...faces.flatMap((face) => [...face, ALL_EDGES])]),
        chunk(Chunk.faceMaterial, text(paint.name), shorts([faces.length, ...faces.keys()])),
      ),
    ),
  )

/** What it is, its whole length, then its content. */
function chunk(id: number, ...content: Buffer[]) {
  const body = Buffer.concat(content)
  const head = Buffer.alloc(6)
  head.writeUInt16LE(id)
  // The length counts the head's own 6 bytes: three colour bytes make a chunk of 9, and the chunk
  // around it has 15.
  head.writeUInt32LE(head.length + body.length, 2)
  return Buffer.concat([head, body])
}

const text = (content: string) => Buffer.from(`${content}\0`, 'latin1')
/**
 * Values are 16 bits wide, so a mesh must stay below 65,536 points and faces. Typed arrays use the
 * machine's byte order, which must be little-endian to agree with the heads.
 */
const shorts = (values: number[]) => Buffer.from(Uint16Array.from(values).buffer)
const floats = (values: number[]) => Buffer.from(Float32Array.from(values).buffer)
