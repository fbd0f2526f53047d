/*
 * Runs `validateName` over a table of name, options and expected text, where an empty text means
 * that the name is valid. Most rows switch on every check, so they also fix the order of the
 * rules: the first broken one gives the text.
 */
import { expect, test } from 'vitest'
import { validateName, type NameValidationOptions } from './nameValidator'

/**
 * Duplicates are compared letter for letter, so `Gripper` passes beside this one.
 */
const taken = { variableOptions: [{ name: 'gripper' }] }
const everything: NameValidationOptions = {
  ...taken,
  checkEmpty: true,
  checkLength: true,
  checkDuplicate: true,
  checkFormat: true,
  checkSpaces: true,
  checkReserved: true,
  checkKeywords: true,
  checkSpecialChars: true,
  checkChineseBrackets: true,
}

// With no options nothing is checked, so even an empty name passes. `-x` and `｛a` break a later
// rule too, but the one about the first character speaks before it. A list of keywords that is
// passed in replaces the default one: with only `stop` in it, `end` is allowed.
test.each<[string, NameValidationOptions, string]>([
  ['', {}, ''],
  ['a b', {}, ''],
  ['', everything, 'Input cannot be empty.'],
  ['a'.repeat(15), everything, ''],
  ['a'.repeat(16), everything, 'Error: The value is between 1 and 15 in length.'],
  ['', { checkLength: true, maxLength: 24 }, 'Error: The value is between 1 and 24 in length.'],
  ['gripper', everything, 'Error: Variable name already exists.'],
  ['gripper', { ...everything, isMe: true }, ''],
  ['Gripper', everything, ''],
  ...['1abc', '-x', ' a', '｛a'].map((name): [string, NameValidationOptions, string] => [
    name,
    everything,
    'Error: The value starts with an underline, natural language, or letter.',
  ]),
  ...['_x', '变量', '変数', 'ひらがな', 'カタカナ', '변수', 'число'].map(
    (name): [string, NameValidationOptions, string] => [name, everything, ''],
  ),
  ['a b', everything, "Contains illegal characters:'  '。"],
  ['__VAR', everything, 'This name is already in use as a script variable and cannot be reused.'],
  ['__var', everything, ''],
  ['end', everything, 'Cannot use reserved keyword: end'],
  ['End', everything, ''],
  ['end', { ...everything, keywords: ['stop'] }, ''],
  ['a-b', everything, 'Contains invalid special characters.'],
  ['a\\b', everything, 'Contains invalid special characters.'],
  ['a_b', everything, ''],
  ['a｛b', everything, 'Existence of the Chinese characters ｛ or ｝,Please try entering again.'],
])('"%s" with %o: "%s"', (name, options, errorText) => {
  expect(validateName(name, options)).toEqual({ isValid: !errorText, errorText })
})
