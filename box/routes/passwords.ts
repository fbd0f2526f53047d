/*
 * Checks and changes the passwords that the settings keep as hashes, one for each type, and
 * answers the service login. Checks reply with 1 or 0, while a save reports a code and a message.
 */
import { sha256 } from '@/shared/formats/sha256'
import type { Box } from '../box'
import type { Routes } from '../doors/http'
import { hashPassword, isPassword } from '../backend/passwords'

/** Opens the service screen of a new box. */
const EXPERT = sha256('expert').toUpperCase()

export default function passwords({ settings }: Box): Routes {
  const isRight = (type: string, password: string) => {
    const hashed = settings.now.passwords[type]
    // A type without a password matches nothing, and `isPassword` is not asked.
    return hashed !== undefined && isPassword(password, hashed)
  }

  return {
    'GET /api/settings/password/findOne': ({ type }) => ({
      hasPwd: settings.now.passwords[type] ? 1 : 0,
    }),
    'POST /api/settings/password/verify': ({ type, pwd }) => (isRight(type, pwd) ? 1 : 0),
    'PATCH /api/settings/password/save'({ type, newPwd, oldPwd }) {
      const { passwords } = settings.now
      if (passwords[type] && !isRight(type, oldPwd)) {
        return { code: '400', message: 'The password is wrong', message_en: '' }
      }
      // The spread keeps the passwords of the other types, which this replacement would otherwise
      // drop.
      settings.set({ passwords: { ...passwords, [type]: hashPassword(newPwd) } })
      return { code: '200', message: 'success', message_en: '' }
    },
    'POST /api/expert/login': ({ password }) => (password === EXPERT ? 1 : 0),
  }
}
