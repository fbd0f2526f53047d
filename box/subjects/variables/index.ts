/*
 * Keeps the variables of the installation and lets clients list, add, rename, edit and delete
 * them. Values are held as text, which `valueOf` parses when a value is checked against its type
 * and range. The routes hand a new list to `installation.set` rather than change the old one, and
 * they check first, so a refused request leaves the list as it was. Scripts work on the same list
 * through `shareWithScripts`.
 */
import { nextFreeName } from '@/shared/formats/names'
import { forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { toScriptTable } from '@/shared/program/lua'
import { gates, type Gate } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import type { InstallationVariable, VariableType } from '@/shared/wire/variables'
import { deviceVariables } from '../../backend/variables'
import type { Box } from '../../box'
import { armConfiguration } from '../../controller/arm-configuration'
import { failureText } from '../../controller/failure'
import { emptyName, nameUsed, Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { shareWithScripts } from './in-scripts'
import { cannotHoldText, mayHold, valueOf } from './values'

declare module '../../subject' {
  interface InstallationData {
    variables: InstallationVariable[]
  }
}

/**
 * The range starts as 0 to 0, so an Integer or Float made this way can hold nothing but 0 until
 * its maximum is raised, as is done for `gripForce` below. The other types ignore the range.
 */
const variable = (name: string, type: VariableType, value: string): InstallationVariable => ({
  name,
  persistVariableType: type,
  value,
  defaultValue: value,
  minimum: 0,
  maximum: 0,
  sync: false,
})

const joint = armConfiguration.Geometry.q_home
/**
 * Computed from the joints, so that the two halves of the waypoint agree.
 */
const pose = forwardKinematics(joint, NO_OFFSET)
const atHome = toScriptTable({ pose, joint, tcpOffset: NO_OFFSET, feature: NO_OFFSET })

function routes(box: Box): Routes {
  const { installation, named, options } = box
  const all = () => installation.data.variables
  // The list of variables asks twice: one gate adds type, range and default value, the other adds
  // `sync`.
  const has = (gate: Gate) => checkVersion(options.interfaceVersion, ...gates[gate])
  // A name must be free among the variables here, those named in the program, and those of the
  // devices.
  const isTaken = (name: string) =>
    all().some((one) => one.name === name) ||
    named.has('variable', name) ||
    deviceVariables(box).has(name)

  function found(name: string) {
    const one = all().find((other) => other.name === name)
    if (!one) throw new Refusal(400, failureText('There is no variable {}', name), `${name} 不存在`)
    return one
  }
  // Gives the variable back unchanged, so that it can be checked on its way into the list.
  function checked(one: InstallationVariable) {
    const value = valueOf(one.value)
    if (!mayHold(one, value))
      throw new Refusal(400, cannotHoldText(one, value), '变量值与类型或范围不符')
    return one
  }
  // `old` must be the very object in the list, as `found` returns it. A copy would give index -1,
  // and `with` would then replace the last variable.
  function replace(old: InstallationVariable, now: InstallationVariable) {
    installation.set({ variables: all().with(all().indexOf(old), now) })
    return true
  }

  return {
    'GET /api/installation/general/variables/all': () =>
      all().map(({ name, value, sync, ...typed }) => ({
        name,
        value,
        ...(has('variableTypes') && typed),
        ...(has('persistentVariables') && { sync }),
      })),

    'POST /api/installation/general/variables/add'(first = {}) {
      // Includes the names of loops and timers, so a generated name doesn't clash with those
      // either.
      const names = [...all().map(({ name }) => name), ...named.names('variable', 'loop', 'timer')]
      const added = variable(nextFreeName(names, 'i_var'), first.type ?? 'Any', first.value ?? '0')
      installation.set({ variables: [...all(), checked(added)] })
      return added.name
    },

    'PATCH /api/installation/general/variables/rename'({ name, newName }) {
      if (!newName.trim()) throw emptyName()
      // Tested before the old name is looked up, so a new name in use is reported even if the old
      // one doesn't exist. Renaming to the same name is refused as well.
      if (isTaken(newName)) throw nameUsed()
      return replace(found(name), { ...found(name), name: newName })
    },

    'PATCH /api/installation/general/variables/edit'(edited) {
      const old = found(edited.name)
      // An edit without a type starts from a fresh variable of type Any: the old type, range and
      // `sync` are dropped. With a type, fields that weren't sent keep their old values.
      const base = edited.persistVariableType ? old : variable(old.name, 'Any', edited.value)
      return replace(old, checked({ ...base, ...edited }))
    },

    'POST /api/installation/general/variables/batch-delete'({ names }) {
      // Names that no variable has are ignored.
      installation.set({ variables: all().filter(({ name }) => !names.includes(name)) })
      return true
    },
  }
}

/**
 * `partsMade` has `sync`, so a new run leaves its value alone. `parkPoint` keeps its own as a
 * waypoint, and the others go back to their default value.
 */
export default subject({
  installation: {
    variables: [
      variable('batchName', 'Any', '"A1"'),
      { ...variable('partsMade', 'Integer', '0'), maximum: 10_000, sync: true },
      { ...variable('gripForce', 'Float', '12.5'), maximum: 100 },
      variable('isNightShift', 'Boolean', 'false'),
      variable('parkPoint', 'Waypoint', atHome),
    ],
  },
  names: (box) => ({
    variable: () => [
      ...box.installation.data.variables.map(({ name }) => name),
      ...deviceVariables(box).keys(),
    ],
  }),
  routes,
  on(box) {
    shareWithScripts(box) // before `started`, where the first scripts begin
    return {}
  },
})
