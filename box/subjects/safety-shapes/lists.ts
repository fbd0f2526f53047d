/*
 * Finds and edits the entries of one safety list, which the key selects. Writes build a new array
 * and pass it to setSafety, so an array read earlier keeps its entries.
 */
import type { Identifier } from '@/shared/wire/identifier'
import { MOST_SHAPES } from '@/shared/wire/safety-shapes'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Safety } from '../../subject'

/** The edits of one list of shapes. */
export function shapeList<Key extends keyof typeof MOST_SHAPES>({ installation }: Box, key: Key) {
  type Shape = Safety[Key][number]
  const all = (): Shape[] => installation.data.safety[key]

  function store(shapes: Shape[]) {
    installation.setSafety({ [key]: shapes })
    return true
  }

  function find(id: Identifier) {
    // Planes and obstacles carry id, while tool spheres carry toolId.
    const shape = all().find((one) => ('id' in one ? one.id : one.toolId) === id)
    if (!shape) throw new Refusal(404, 'There is no such entry', '该条目不存在')
    return shape
  }

  return {
    all,
    find,
    add(shape: Shape) {
      const most = MOST_SHAPES[key]
      if (all().length >= most)
        throw new Refusal(400, `There can be no more than ${most}`, `最多只能有 ${most} 个`)
      store([...all(), shape])
      return shape
    },
    // An unknown id throws in find before anything is stored. Fields in part win, even those that
    // are undefined.
    change: (id: Identifier, part: Partial<Shape>) =>
      store(all().with(all().indexOf(find(id)), { ...find(id), ...part })),
    remove: (id: Identifier) => store(all().toSpliced(all().indexOf(find(id)), 1)),
  }
}
