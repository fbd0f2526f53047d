import { passwordApi } from '@/shared/paths'
import type { PasswordType } from '@/shared/wire/shell'
import type { AskOptions } from './options'
import { $service } from './service'

/** Whether a control box has this password: the connected one, unless an address is given. */
export async function hasPassword(type: PasswordType, ip?: string, options?: AskOptions) {
  const { hasPwd } = await $service(passwordApi.findPwd, 'get', { type }, { ...options, ip })
  return Boolean(hasPwd)
}

export const isPassword = async (type: PasswordType, pwd: string, ip?: string) =>
  Boolean(await $service(passwordApi.verifyPwd, 'post', { type, pwd }, { ip }))
