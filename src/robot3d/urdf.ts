/** A robot as its URDF file describes it, in m and rad. */
export interface RobotDescription {
  name: string
  links: Link[]
  joints: Joint[]
  /** Colours and strengths of the lights that suit the robot's finish. */
  renderSettings: Record<string, string>
}

export interface Link {
  name: string
  visuals: Visual[]
}

export interface Visual {
  origin: Origin
  shape: Shape
  /** Of a plain shape; a mesh has its own. */
  paint?: Paint
}

export type Shape =
  | { kind: 'mesh'; file: string; scale: number[] }
  | { kind: 'box'; size: number[] }
  | { kind: 'sphere'; radius: number }
  | { kind: 'cylinder'; radius: number; length: number }

export interface Paint {
  /** Red, green, blue and opacity, from 0 to 1. */
  rgba?: number[]
  /**
   * The file name as the URDF gives it, not yet resolved.
   */
  texture?: string
}

export interface Origin {
  xyz: number[]
  /** The angles of Rz·Ry·Rx, from x on. */
  rpy: number[]
}

export interface Joint {
  name: string
  type: string
  parent: string
  child: string
  origin: Origin
  axis: number[]
  /**
   * Tells only that there is a `limit` tag; its values aren't kept.
   */
  hasLimits: boolean
  /** The joint follows another one. */
  mimic?: { joint: string; multiplier: number; offset: number }
}

/**
 * Reads the named paints first, because visuals refer to them, and refuses joints that follow each
 * other in a ring before anything is returned. Throws on both broken XML and such a ring.
 */
export function readDescription(text: string): RobotDescription {
  const document = new DOMParser().parseFromString(text, 'text/xml')
  // `parseFromString` doesn't throw on broken XML but returns a document that contains this tag.
  if (document.getElementsByTagName('parsererror').length) throw new Error('It is no XML')
  const [robot] = all(document, 'robot')
  // Without a `robot` tag the root element itself is looked at as if it were a child of one.
  const top = robot ?? document
  // Of several materials with the same name the last one counts.
  const paints = new Map(all(top, 'material').map((tag) => [nameOf(tag), paintOf(tag)]))

  const joints = all(top, 'joint').map(jointOf)
  refuseLoops(joints)
  return {
    name: robot ? nameOf(robot) : 'virtual_robot',
    links: all(top, 'link').map((tag) => ({
      name: nameOf(tag),
      visuals: all(tag, 'visual').flatMap((shown) => visualOf(shown, paints)),
    })),
    joints,
    renderSettings: Object.fromEntries(
      all(top, 'render_settings').flatMap((tag) =>
        Array.from(tag.attributes, ({ name, value }) => [name, value]),
      ),
    ),
  }
}

/**
 * Gives a list of one or none, so that `flatMap` drops a visual without a known shape.
 */
function visualOf(tag: Element, paints: Map<string, Paint>): Visual[] {
  const shape = shapeOf(first(tag, 'geometry')?.children[0])
  const material = first(tag, 'material')
  // A paint defined under the robot wins over what the visual's own tag says; that is read only
  // when the name is unknown.
  const paint = material && (paints.get(nameOf(material)) ?? paintOf(material))
  return shape ? [{ origin: originOf(tag), shape, paint }] : []
}

function shapeOf(tag?: Element): Shape | undefined {
  // A missing attribute gives null, and `Number(null)` is 0.
  const one = (name: string) => Number(tag?.getAttribute(name))
  switch (tag?.tagName.toLowerCase()) {
    case 'mesh': {
      const file = tag.getAttribute('filename') ?? ''
      return { kind: 'mesh', file, scale: numbers(tag, 'scale', [1, 1, 1]) }
    }
    case 'box':
      return { kind: 'box', size: numbers(tag, 'size', [0, 0, 0]) }
    case 'sphere':
      return { kind: 'sphere', radius: one('radius') }
    case 'cylinder':
      return { kind: 'cylinder', radius: one('radius'), length: one('length') }
  }
}

/**
 * Without a `color` tag there is no `rgba` at all; a `color` tag without the attribute means
 * opaque white.
 */
const paintOf = (tag: Element): Paint => ({
  rgba: first(tag, 'color') && numbers(first(tag, 'color'), 'rgba', [1, 1, 1, 1]),
  texture: first(tag, 'texture')?.getAttribute('filename') ?? undefined,
})

/**
 * Fills in what the tag leaves out: type 'fixed', the x axis, and for a follower a multiplier of 1
 * and an offset of 0.
 */
function jointOf(tag: Element): Joint {
  const mimic = first(tag, 'mimic')
  return {
    name: nameOf(tag),
    type: tag.getAttribute('type') ?? 'fixed',
    parent: first(tag, 'parent')?.getAttribute('link') ?? '',
    child: first(tag, 'child')?.getAttribute('link') ?? '',
    origin: originOf(tag),
    axis: numbers(first(tag, 'axis'), 'xyz', [1, 0, 0]),
    hasLimits: !!first(tag, 'limit'),
    mimic: mimic && {
      joint: mimic.getAttribute('joint') ?? '',
      multiplier: Number(mimic.getAttribute('multiplier') ?? 1),
      offset: Number(mimic.getAttribute('offset') ?? 0),
    },
  }
}

/** Joints that follow each other in a ring would never come to rest. */
function refuseLoops(joints: Joint[]) {
  for (const { name } of joints) {
    // A fresh set for each start: if a follows b and b follows a, the walk from a meets a again
    // and throws. It ends well at a joint that follows none, or at a name that no joint has.
    const followed = new Set<string>()
    for (let next: string | undefined = name; next;) {
      if (followed.has(next)) throw new Error(`Joint ${name} follows itself`)
      followed.add(next)
      next = joints.find((other) => other.name === next)?.mimic?.joint
    }
  }
}

/**
 * Looks at direct children only, so that a link's `visual` isn't mixed up with tags deeper down.
 * Tags are compared in lower case, so `name` must be given that way.
 */
const all = (parent: { children: HTMLCollection }, name: string) =>
  Array.from(parent.children).filter((tag) => tag.tagName.toLowerCase() === name)
/**
 * Passes a missing parent on as undefined, so lookups can be nested without checks between them.
 */
const first = (parent: Element | undefined, name: string) => parent && all(parent, name).at(0)
const nameOf = (tag: Element) => tag.getAttribute('name') ?? ''

const originOf = (tag: Element): Origin => ({
  xyz: numbers(first(tag, 'origin'), 'xyz', [0, 0, 0]),
  rpy: numbers(first(tag, 'origin'), 'rpy', [0, 0, 0]),
})

/**
 * Any run of white space separates: " 0 0  1 " gives [0, 0, 1]. `otherwise` steps in only where
 * the tag or the attribute is missing.
 */
const numbers = (tag: Element | undefined, name: string, otherwise: number[]) =>
  tag?.getAttribute(name)?.trim().split(/\s+/).map(Number) ?? otherwise
