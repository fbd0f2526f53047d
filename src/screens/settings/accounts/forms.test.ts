/*
 * Checks which fields of the role and user forms are found faulty, comparing names of fields and
 * not the wording of the faults.
 */
import { expect, test } from 'vitest'
import { roleFaults, userFaults } from './forms'

/**
 * A right field is still a key, with undefined as its value; the empty array makes `flatMap` drop
 * it.
 */
const faulty = (faults: object) =>
  Object.entries(faults).flatMap(([field, fault]) => (fault ? field : []))

test('a role needs a name, a description and lengths from 1 on', () => {
  const role = { roleName: 'Fitter', details: 'Fits', passwdMinLen: 1, passwdMaxLen: 8 }
  expect(faulty(roleFaults(role))).toEqual([])
  // The fourth fault is `passwdMaxLen`: left out, it counts as 0.
  expect(faulty(roleFaults({ roleName: ' ', details: ' ', passwdMinLen: 0 }))).toHaveLength(4)
})

test.each([
  ['new', '', '', ['inputPasswd', 'confirmPasswd']],
  ['new', 'secret', 'Secret', ['confirmPasswd']],
  ['new', 'secret', 'secret', []],
  ['old', '', '', []],
  ['old', 'secret', '', ['confirmPasswd']],
])('a user, %s, with "%s" and "%s"', (age, inputPasswd, confirmPasswd, fields) => {
  const user = { userId: 'kim', userName: 'Kim', inputPasswd, confirmPasswd }
  expect(faulty(userFaults(user, age === 'new'))).toEqual(fields)
})
