/*
 * Pins how stored action numbers become the name that is sent and the text that is read, for
 * inputs, outputs and safety functions. The built-in tables supply the numbers, so reordering
 * those lists breaks the expectations here.
 */
import { expect, test } from 'vitest'
import { IoType } from '../constants'
import { builtInActions } from '.'
import { standardInputActionInfo, standardOutputActionInfo, variantOf } from './catalog'
import { safetyInputName, safetyOutputName } from './safety'

// `customAction` counts only beside action 0: 3 changes the text there, while 1 beside action 4 is
// ignored. Number 1100 has no name and falls back to one built from the number. 'constructor' is a
// key that plain objects inherit, so a careless lookup would find a function.
test.each([
  [{ action: 3 }, 'StartProgram', 'Start program'],
  [{}, 'Default', 'None'],
  [{ action: 0, customAction: 3 }, 'Default', 'Auto power on, auto run program'],
  [{ action: 0, customAction: 7 }, 'Default', 'None'],
  [{ action: 4, customAction: 1 }, 'StopProgram', 'Stop program'],
  [{ action: 1005 }, 'LoadProgram', 'Load Program'],
  [{ action: 1100 }, 'Input Action1100', 'Input Action1100'],
  [{ action: 40, sdkValue: 'constructor' }, 'constructor', 'Constructor'],
])('the input %j is sent as %s and reads "%s"', (item, setName, tableName) => {
  expect(standardInputActionInfo(item, builtInActions.inputActions)).toMatchObject({
    setName,
    tableName,
  })
})

test('an output has the texts of its type, and is sent by the older of two names', () => {
  const info = (action: number) =>
    standardOutputActionInfo({ action }, builtInActions.outputActions)
  const brief = (type: IoType) => {
    const { tableName, descMain } = variantOf(info(1), type)
    return [tableName, descMain[0][1]]
  }
  expect([IoType.BOOLEAN, IoType.ANALOG, IoType.DOUBLE].map(brief)).toEqual([
    ['Prog-Stop-LO', 'logic low'],
    ['Prog-Stop-Min', 'minimum voltage'],
    ['Prog-Stop-0', '0'],
  ])
  // Number 10 is 'InternalEmergencyStop' in the table, yet goes out under the name that the table
  // holds at 8.
  expect(info(10)).toMatchObject({
    sdkValue: 'InternalEmergencyStop',
    setName: 'RobotEmergencyStop',
  })
  expect(info(77).tableAoName).toBe('Output Action77')
  expect(standardOutputActionInfo({ sdkValue: 'ProtectiveStop' }).showMbName).toBe(
    'Protective Stop',
  )
  expect(standardOutputActionInfo({ action: 0 }).tableName).toBe('') // before the tables have come
})

test('safety functions are named for the settings and for the channels', () => {
  const free = { safety_action: 0, action: 0 }
  // The second argument names the field that holds the number. Zero reads differently by field,
  // and 10 is one past the last built-in safety input.
  expect([
    safetyInputName({ actionEnum: 0 }),
    safetyInputName(free, 'safety_action'),
    safetyInputName({ ...free, customAction: 2 }, 'safety_action'),
    safetyInputName({ actionEnum: 10 }),
    safetyOutputName({ safety_action: 7 }, 'safety_action'),
  ]).toEqual(['Unassigned', '- -', 'Auto run program', 'Safety Input Action10', 'Safe Home'])
})
