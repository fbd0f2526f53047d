/*
 * Writes an assembly as script and answers its node functions. The settings become one process, a
 * search or an insertion, which `runAssembly` gets together with the limits of the stop
 * conditions; the number that it gives back picks the stop condition whose children run. What is
 * incomplete throws before a line of the assembly is written. The node functions go by the same
 * rules as the edits of a document.
 */
import { Refusal } from '@box/doors/refusal'
import { inBox } from '@box/kinds'
import { Incomplete } from '@box/script/names'
import { callOf } from '@box/script/quote'
import type { ScriptWriter } from '@box/script/writer'
import type { Assembly } from '@box/subjects/force-control'
import type { Limit } from '@box/subjects/force-control/process'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import assemblyUntil from '../assembly-until/kind'
import assembly, { SPIRAL, SWING, WAVE, type Settings } from './kind'
import { addUntil, mayAddUntil } from './rules'

const stepsOf = (lua: ScriptWriter, type: string) =>
  lua.steps.filter(({ labelName }) => labelName === type)

/** Whatever their names say, both processes have them. */
const scalesOf = (v: Settings) => ({
  stiffness: v.hole_search_stiff_scale,
  damping: v.hole_search_damp_scale,
  environment: v.hole_search_env_stiff,
})

function searchOf(v: Settings): Assembly {
  // Any path but the wave is written as a spiral. Size, count and turn must all follow this one
  // choice, as the two paths keep them in separate fields.
  const isWave = v.hole_search_traj_type === WAVE
  return {
    search: {
      plane: v.hole_search_plane,
      pattern: {
        isWave,
        size: isWave ? v.hole_search_wavez_hold_distance : v.hole_search_spiral_radius,
        count: isWave ? v.hole_search_wavez_step : v.hole_search_spiral_density,
        turn: isWave ? v.hole_search_wavez_direction : v.hole_search_spiral_direction,
      },
      force: v.hole_search_guide_force,
      speedFactor: v.hole_search_guide_speed,
      ...scalesOf(v),
    },
  }
}

function insertionOf(v: Settings, lua: ScriptWriter): Assembly {
  // Only the first Direction counts. Without one, or without an order for it, there is no way to
  // insert along, and the writing ends.
  const [node] = stepsOf(lua, 'MoveDirection')
  const direction = node && lua.orderOf(node)
  if (!direction) throw new Incomplete()
  // Looked up by the path: 3 gives the spiral, 4 the swing, and any other, such as the adaptive 0,
  // just a speed factor of 1. For the swing, direction 5 (RY) becomes axis 1 and every other value
  // axis 0.
  const adjusting = {
    [SPIRAL]: {
      spiral: {
        startRadius: v.insert_radius,
        stopRadius: v.insert_spiral,
        sense: v.insert_spiral_direction,
      },
      speedFactor: v.insert_spiral_speed_scale,
    },
    [SWING]: {
      swing: { axis: v.insert_sway_direction === 5 ? 1 : 0, angle: v.insert_amplitude },
      speedFactor: v.insert_sway_speed_scale,
    },
  }[v.insert_guide_traj_type] ?? { speedFactor: 1 }
  // The stored depth stays in the settings when its check box is off, so it is held back here.
  const maxDistance = v.insert_max_depth_flag ? v.insert_max_depth : undefined
  const force = v.insert_guide_force
  return { insertion: { direction, maxDistance, force, ...scalesOf(v), ...adjusting } }
}

function limitOf(node: ProgramNode): Limit {
  const v = valuesOf(node, assemblyUntil)
  // A limit that is off is undefined, so that its stored value, such as the default 5 s, doesn't
  // end the process.
  return {
    time: v.time_limit_switch ? v.time_limit_value : undefined,
    force: v.force_limit_switch ? v.force_limit_value : undefined,
  }
}

export default inBox(assembly, {
  script(v, lua) {
    // The arm doesn't begin what it couldn't end as it was told.
    if (lua.steps.some(({ hasDefined }) => !hasDefined)) throw new Incomplete()
    // The order matters: the limits are passed in it, and the result is the place in it, counted
    // from 1. So a result of 2 runs the children of the second stop condition.
    const untils = stepsOf(lua, 'AssemblyUntil')
    const process = v.assembly_type === 'HOLE_SEARCH' ? searchOf(v) : insertionOf(v, lua)
    // The block keeps `_met` local to this assembly, so that several in one program don't share
    // it.
    lua.block('do', () => {
      lua.line(`local _met = ${callOf('runAssembly', process, ...untils.map(limitOf))}`)
      for (const [place, until] of untils.entries())
        lua.block(`if _met == ${place + 1} then`, () => lua.children([until]))
    })
  },
  functions: ({ tree }) => ({
    'AssemblyNode.getAllowCreatUntilNode': (id) => mayAddUntil(tree.find(id)),
    'AssemblyNode.addUntilNodeAction'(id, operation) {
      // DELETE takes the id of the stop condition itself. Any other operation counts as adding,
      // for which the id of the assembly or of one of its stop conditions will do.
      if (operation === 'DELETE') {
        tree.nodeOf(id, assemblyUntil)
        tree.edit((draft) => draft.remove(id))
      } else if (mayAddUntil(tree.at(id))) tree.edit((draft) => addUntil(draft, id))
      else throw new Refusal(400, 'No further stop condition is allowed', '不能再添加停止条件')
      return true
    },
  }),
})
