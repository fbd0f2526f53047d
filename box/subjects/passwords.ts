import { sha256 } from '@/shared/formats/sha256'
import type { Box } from '../box'
import { hashPassword, isPassword } from '../backend/passwords'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    /** By the kind of password; see `hashPassword`. */
    passwords: Record<string, string | undefined>
  }
}

/** Opens the service screen of a new box. */
const EXPERT = sha256('expert').toUpperCase()

function routes({ settings }: Box): Routes {
  const isRight = (type: string, password: string) => {
    const hashed = settings.now.passwords[type]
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
      settings.set({ passwords: { ...passwords, [type]: hashPassword(newPwd) } })
      return { code: '200', message: 'success', message_en: '' }
    },
    'POST /api/expert/login': ({ password }) => (password === EXPERT ? 1 : 0),
  }
}

export default subject({ settings: { passwords: {} }, routes })
