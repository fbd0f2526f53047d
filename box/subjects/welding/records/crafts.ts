/*
 * Serves the welding crafts and the motion parameters, all kept in the installation. The values of
 * a craft are checked one by one and grouped anew by checkedGroups before add or edit stores them.
 * Names are kept unique, since multi-pass sets refer to crafts by name, and the default craft
 * cannot be removed. Adding, editing and removing hand a new list to installation.set after all
 * checks, so a refusal leaves the stored data as it was.
 */
import {
  CRAFT_FIELDS,
  CRAFT_KEYS,
  groupsOf,
  MOTION_FIELDS,
  valuesOf,
} from '@/plugins/welding/crafts/fields'
import { nextFreeName } from '@/shared/formats/names'
import type { CraftToSave, WeldMotionParams } from '@/shared/wire/welding-crafts'
import { demandFreeName, findNamed } from '../../../backend/default-list'
import type { Box } from '../../../box'
import { Refusal } from '../../../doors/refusal'
import type { Routes } from '../../../subject'
import { demandWithin, withDefault } from './rules'
import { withCraftRenamed } from './sets'

function checkedGroups(craft: CraftToSave) {
  const values = valuesOf(craft)
  for (const key of CRAFT_KEYS) {
    const { min, max, choices } = CRAFT_FIELDS[key]
    // A choice is stored as its index: with three choices, 0 to 2 pass.
    if (choices) demandWithin(key, Number(values[key]), 0, choices.length - 1)
    else demandWithin(key, Number(values[key]), min, max)
  }
  return groupsOf(values)
}

export function craftRoutes({ installation }: Box): Routes {
  const all = () => installation.data.weldCrafts

  function add(craft: CraftToSave) {
    demandFreeName(all(), craft.name)
    // The first craft of an empty list becomes the default.
    const identity = { uuid: crypto.randomUUID(), name: craft.name, hasDefault: !all().length }
    installation.set({ weldCrafts: [...all(), { ...identity, ...checkedGroups(craft) }] })
  }

  function edit(craft: CraftToSave) {
    const { uuid, name, old_name = name } = craft
    // The uuid decides; the old name counts only if no craft has that uuid, and defaults to the
    // new name.
    const before = all().find((one) => one.uuid === uuid) ?? findNamed(all(), old_name)
    const others = all().filter((one) => one !== before)
    demandFreeName(others, name)
    const after = { ...before, name, ...checkedGroups(craft) }
    // Both lists change in one step, so no set is left naming the craft by its former name.
    installation.set({
      weldCrafts: all().map((one) => (one === before ? after : one)),
      multiPassSets: withCraftRenamed(installation.data.multiPassSets, before.name, name),
    })
  }

  return {
    'GET /api/welding/craft/motion-params': () => installation.data.weldMotion,
    'POST /api/welding/craft/motion-param'(wanted) {
      // A copy, as a later key may still be refused after earlier ones were written.
      const weldMotion = { ...installation.data.weldMotion }
      for (const key of Object.keys(MOTION_FIELDS) as (keyof WeldMotionParams)[]) {
        demandWithin(key, wanted[key], 0, MOTION_FIELDS[key].max)
        weldMotion[key] = wanted[key]
      }
      installation.set({ weldMotion })
      return true
    },

    'POST /api/welding/craft/craft-params': all,
    'GET /api/welding/craft/add-craft-name': () =>
      nextFreeName(
        all().map(({ name }) => name),
        'Skill',
      ),
    'POST /api/welding/craft/add-welding-parameter'(craft) {
      if (craft.uuid || craft.old_name) edit(craft)
      else add(craft)
      return true
    },
    'POST /api/welding/craft/remove-welding-parameter'({ name }) {
      const gone = findNamed(all(), name)
      if (gone.hasDefault) throw new Refusal(400, 'The default cannot be deleted', '不能删除默认项')
      installation.set({ weldCrafts: all().filter((one) => one !== gone) })
      return true
    },
    'POST /api/welding/craft/default-name'({ name }) {
      installation.set({ weldCrafts: withDefault(all(), findNamed(all(), name)) })
      return true
    },
  }
}
