import { toScriptLiteral } from '@/shared/program/lua'
import type { InstallationVariable } from '@/shared/wire/variables'
import { deviceVariables } from '../../backend/variables'
import type { Box } from '../../box'
import { failure } from '../../controller/failure'
import { cannotHoldText, mayHold, valueOf } from './values'

/** Teaching a waypoint leaves its init value as it is: it stays where it was taught. */
const atStart = (one: InstallationVariable) =>
  one.sync || one.persistVariableType === 'Waypoint'
    ? one
    : { ...one, value: one.defaultValue ?? one.value }

/** Lets programs and background scripts read and write the variables. */
export function shareWithScripts(box: Box) {
  const { installation, program } = box
  const all = () => installation.data.variables
  // No edit: a loop may write a thousand times a second, and no node is judged by a value.
  const store = (variables: InstallationVariable[]) =>
    (installation.data = { ...installation.data, variables })

  function found(name: string) {
    const one = all().find((other) => other.name === name)
    if (!one) throw failure('There is no variable {}', name)
    return one
  }

  program.shared = {
    names: () => [...all().map(({ name }) => name), ...deviceVariables(box).keys()],
    read: (name) => deviceVariables(box).get(name) ?? valueOf(found(name).value),
    write(name, value) {
      if (deviceVariables(box).has(name)) throw failure('{} can only be read', name)
      const one = found(name)
      if (!mayHold(one, value)) throw new Error(cannotHoldText(one, value))
      store(all().with(all().indexOf(one), { ...one, value: toScriptLiteral(value) }))
    },
  }

  let before = program.state
  program.on('state', (state) => {
    if (before === 'Stopped') store(all().map(atStart))
    before = state
  })
}
