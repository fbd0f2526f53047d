/*
 * Stores the system passwords as hashes, by their kind, and checks them for the settings pages;
 * the expert login is apart from these and compares with an option of the box.
 */
import { createHash } from 'node:crypto'
import type { PasswordType } from '@/shared/wire/shell'
import type { Box } from '../box'
import { hashPassword, isPassword } from '../backend/passwords'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface BoxOptions {
    /** Opens the service screen. */
    expertPassword: string
  }
  interface Settings {
    /** By the kind of password; see `hashPassword`. */
    passwords: Record<string, string | undefined>
  }
}

export function isSystemPassword({ settings }: Box, type: PasswordType, password: string) {
  const hashed = settings.now.passwords[type]
  // A kind without a stored password matches nothing, not even an empty one.
  return hashed !== undefined && isPassword(password, hashed)
}

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')

/**
 * Refusals to save are returned as a code in the reply, not thrown.
 */
const outcome = (code: '200' | '400', message: string) => ({ code, message, message_en: message })

const routes = (box: Box): Routes => ({
  'GET /api/settings/password/findOne': ({ type }) => ({
    hasPwd: box.settings.now.passwords[type] ? 1 : 0,
  }),
  'POST /api/settings/password/verify': ({ type, pwd }) =>
    isSystemPassword(box, type, pwd) ? 1 : 0,
  'PATCH /api/settings/password/save'({ type, newPwd, oldPwd }) {
    const { passwords } = box.settings.now
    if (!newPwd) return outcome('400', 'Password is empty. please enter your password!')
    // The old password is asked for only if one is set, so the first can be saved without it.
    if (passwords[type] && !isSystemPassword(box, type, oldPwd))
      return outcome('400', 'The password is wrong. Please enter it again')
    // The spread keeps the passwords of the other kinds.
    box.settings.set({ passwords: { ...passwords, [type]: hashPassword(newPwd) } })
    return outcome('200', 'Successfully set.')
  },
  'POST /api/expert/login': ({ password }) =>
    password === sha256(box.options.expertPassword).toUpperCase() ? 1 : 0,
})

export default subject({
  options: { expertPassword: 'expert' },
  settings: { passwords: {} },
  routes,
})
