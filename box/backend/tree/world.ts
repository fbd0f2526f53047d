import { LIVE_WITH_NODE, NAMED, spaceOf, type NamedSort, type Sort } from '@/program/model/named'
import type { World } from '@/program/model/world'
import { featurePoseOf } from '@/shared/geometry/target'
import type { Box } from '../../box'
import { armConfiguration } from '../../controller/arm-configuration'
import { isExpression } from '../../script/expression'
import { namesFor } from '../../script/names'
import { featuresOf } from '../features'
import { wordingIn } from '../wording'

declare module '../../subject' {
  interface Subject {
    /** What it has, ready for use, for the nodes that name such things. A sort that no subject lists isn't checked. */
    names?: (box: Box) => Partial<Record<Sort, () => string[]>>
  }
}

/** What the subjects have of a sort. Nothing when none of them lists it. */
export function namesOutside(box: Box, sort: Sort) {
  const lists = box.subjects.flatMap(({ names }) => names?.(box)[sort] ?? [])
  return lists.length ? lists.flatMap((list) => list()) : undefined
}

/** For one edit or one judgement: it asks for each list once. */
export function worldOf(box: Box): World {
  const { named, installation } = box
  const lists = new Map<Sort, Set<string> | undefined>()
  let names: ReturnType<typeof namesFor> | undefined
  function outside(sort: Sort) {
    if (!lists.has(sort)) {
      const names = namesOutside(box, sort)
      lists.set(sort, names && new Set(names))
    }
    return lists.get(sort)
  }

  return {
    ...wordingIn(box),
    side: 'tree',
    featurePose: (name) => featurePoseOf(name, featuresOf(box)),
    robot: armConfiguration,
    payload: installation.data.payloads.find(({ isDefault }) => isDefault),
    cameraOf: (id) => box.cameras.configOf(id),
    known: {
      has: (sort, name) =>
        sort in NAMED || (sort === 'feature' && named.has('referencePoint', name))
          ? named.has(sort as NamedSort, name) || !!outside(sort)?.has(name)
          : (outside(sort)?.has(name) ?? true),
      isBrought: ({ sort, name }) =>
        LIVE_WITH_NODE.some(
          (one) => spaceOf(one) === spaceOf(sort) && named.isThere({ sort: one, name }),
        ),
      isTaught: (name) => named.taught.has(name),
      isValid: (expression) => isExpression(expression, () => (names ??= namesFor(box))),
      gripperModel: (name) => box.grippers.modelOf(name),
    },
  }
}
