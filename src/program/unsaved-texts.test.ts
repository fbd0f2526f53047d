/*
 * Checks that an unsaved text counts only for the control box whose address it carries.
 */
import { expect, test } from 'vitest'
import { dispatch } from '@/store'
import { areTextsSaved } from './unsaved-texts'

test('a text that outlasts a reload is unsaved on its own control box, not for a copy of the program', () => {
  // Comes before the first question, at which the stored texts are read once.
  dispatch('data/unsavedTexts', [{ address: '10.0.0.1', id: 'a', path: '/a.lua', text: 'x = 1' }])
  const areSaved = ['10.0.0.1', '10.0.0.2'].map((address) => {
    dispatch('ipConnect/prveSelectedBackendIp', address)
    return areTextsSaved([{ id: 'a' }])
  })
  expect(areSaved).toEqual([false, true])
})
