/*
 * Keeps the multi-pass sets of the installation and answers the routes that edit them. A request
 * finds its set by name, builds a new list with the change and stores that list whole; the stored
 * objects are not altered in place. Passes refer to their craft by name, and the craft itself is
 * joined in when a set is turned into the record for a job.
 */
import { flatCraft } from '@/plugins/welding/crafts/fields'
import { passBounds, RADIUS_BOUNDS } from '@/plugins/welding/crafts/pass-bounds'
import { nextFreeName } from '@/shared/formats/names'
import type { Identifier } from '@/shared/wire/identifier'
import type {
  MultiPassRecord,
  MultiPassSet,
  PassPlace,
  WeldCraftRecord,
  WeldPassRecord,
} from '@/shared/wire/welding-crafts'
import { demandFreeName, demandSomeLeft, findNamed } from '../../../backend/default-list'
import type { Box } from '../../../box'
import { Refusal } from '../../../doors/refusal'
import type { Routes } from '../../../subject'
import { demandWithin, withDefault } from './rules'

export interface StoredSet extends MultiPassSet {
  passes: WeldPassRecord[]
}

/**
 * Needed whenever a craft gets a new name, because the name is the one link from a pass to its
 * craft. Passes of other crafts stay the same objects.
 */
export const withCraftRenamed = (sets: StoredSet[], from: string, to: string) =>
  sets.map((set) => ({
    ...set,
    passes: set.passes.map((one) => (one.craft_name === from ? { ...one, craft_name: to } : one)),
  }))

const listed = ({ uuid, name, hasDefault, radius, weld_type }: StoredSet): MultiPassSet => ({
  uuid,
  name,
  hasDefault,
  radius,
  weld_type,
})

/** As a job holds it. */
export const setRecord = (set: StoredSet, crafts: WeldCraftRecord[]): MultiPassRecord => ({
  uuid: set.uuid,
  name: set.name,
  transition_radius: set.radius,
  path_weldtype: set.weld_type,
  channel_parameter: set.passes.map(({ craft_name, ...pass }) => {
    // A craft that was removed does not fail the record: the pass then carries the old name with
    // an empty uuid.
    const craft = crafts.find(({ name }) => name === craft_name)
    return { ...pass, craft_param: craft ? flatCraft(craft) : { uuid: '', name: craft_name } }
  }),
})

/** By the wider bounds, those of PA: a pass stays as it is when its set becomes PB. */
function demandPlace(place: PassPlace) {
  for (const [key, { min, max }] of Object.entries(passBounds(0)))
    demandWithin(key, place[key as keyof PassPlace], min, max)
}

export function setRoutes({ installation }: Box): Routes {
  const all = () => installation.data.multiPassSets
  const find = (name: string) => findNamed(all(), name)

  // The `true` is the reply of the routes that end here.
  function store(multiPassSets: StoredSet[]) {
    installation.set({ multiPassSets })
    return true
  }

  // Refuses an unknown name before anything is stored. The set keeps its place in the list and the
  // fields that `part` leaves out.
  function change(name: string, part: Partial<StoredSet>) {
    const set = find(name)
    return store(all().map((one) => (one === set ? { ...set, ...part } : one)))
  }

  // Without an id the caller wants to add a pass, so there is nothing to look for. The comparison
  // is strict: an id of 1 does not match "1".
  function passesWith(name: string, id?: Identifier) {
    const { passes } = find(name)
    if (id !== undefined && !passes.some((one) => one.id === id))
      throw new Refusal(404, 'There is no such pass', '焊道不存在')
    return passes
  }

  return {
    'GET /api/welding/multi-pass/names': () => all().map(listed),
    'POST /api/welding/multi-pass/add-layers-name'() {
      const names = all().map(({ name }) => name)
      const name = nextFreeName(names, 'Multi-Pass')
      // A set becomes the default on creation just when the list was empty.
      const identity = { uuid: crypto.randomUUID(), name, hasDefault: !names.length }
      store([...all(), { ...identity, radius: 0.02, weld_type: 1, passes: [] }])
      return name
    },
    'POST /api/welding/multi-pass/delete-layers-name'({ name }) {
      const gone = find(name)
      const rest = all().filter((one) => one !== gone)
      demandSomeLeft(rest)
      // When the default goes, the first of the remaining sets takes its place. The check above
      // ensures that there is one.
      return store(gone.hasDefault ? withDefault(rest, rest[0]) : rest)
    },
    'POST /api/welding/multi-pass/rename-layers-name'({ old_name, new_name }) {
      // The set's own name is left out, so a rename to the same name is accepted.
      const others = all().filter(({ name }) => name !== old_name)
      demandFreeName(others, new_name)
      return change(old_name, { name: new_name })
    },
    'POST /api/welding/multi-pass/default-layers': ({ name }) =>
      store(withDefault(all(), find(name))),

    'GET /api/welding/multi-pass/basic-config'({ name }) {
      const { radius, weld_type } = find(name)
      return { name, radius, weld_type }
    },
    'POST /api/welding/multi-pass/basic-config'({ name, radius, weld_type }) {
      demandWithin('radius', radius, RADIUS_BOUNDS.min, RADIUS_BOUNDS.max)
      // Whatever counts as true is stored as 1, the rest as 0.
      return change(name, { radius, weld_type: weld_type ? 1 : 0 })
    },

    'GET /api/welding/multi-pass/layers-list': ({ name }) => find(name).passes,
    'POST /api/welding/multi-pass/add-layers'({ name, id, y, z, a, b, craft_name, enable }) {
      const passes = passesWith(name, id)
      // The 0 gives the first pass of an empty set the id 1. Ids 1, 2 and 4 lead to 5; once the
      // highest is deleted, its number is given out again.
      const nextId = Math.max(0, ...passes.map((one) => Number(one.id))) + 1
      const pass = { id: id ?? nextId, y, z, a, b, craft_name, enable }
      // Checked before either branch, so an addition and an edit obey the same bounds and a
      // refused pass leaves the set as it was.
      demandPlace(pass)
      if (id === undefined) return change(name, { passes: [...passes, pass] })
      // The pass is replaced as a whole but keeps its position, and so its place in the order.
      return change(name, { passes: passes.map((one) => (one.id === id ? pass : one)) })
    },
    'POST /api/welding/multi-pass/delete-layers': ({ name, id }) =>
      change(name, { passes: passesWith(name, id).filter((one) => one.id !== id) }),
    'POST /api/welding/multi-pass/channel-parameter': ({ name }) =>
      setRecord(find(name), installation.data.weldCrafts),
  }
}
