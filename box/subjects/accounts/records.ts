import type {
  PasswordLengths,
  PasswordPolicy,
  RoleForm,
  User,
  UserForm,
} from '@/shared/wire/accounts'
import type { Identifier } from '@/shared/wire/identifier'
import { Refusal } from '../../doors/refusal'

interface StoredRole extends RoleForm {
  id: Identifier
}

export interface Account extends UserForm, Pick<User, 'id' | 'LockStatus'> {
  /** See `hashPassword`. The one in use comes first. */
  passwords: string[]
}

declare module '../../subject' {
  interface Settings {
    roles: StoredRole[]
    accounts: Account[]
    passwordPolicy: PasswordPolicy
    /** Limits that hold for all roles, besides each role's own. */
    passwordLengths: PasswordLengths
  }
}

export const nextId = (records: { id: Identifier }[]) =>
  Math.max(0, ...records.map(({ id }) => Number(id))) + 1

export function findRecord<Stored extends { id: Identifier }>(records: Stored[], id: Identifier) {
  const found = records.find((one) => one.id === id)
  if (!found) throw new Refusal(400, 'The record does not exist', '记录不存在')
  return found
}

/** In place of the one with its id, or at the end. */
export const withRecord = <Stored extends { id: Identifier }>(records: Stored[], record: Stored) =>
  records.some(({ id }) => id === record.id)
    ? records.map((one) => (one.id === record.id ? record : one))
    : [...records, record]

export function checkLengths({ passwdMinLen: min, passwdMaxLen: max }: PasswordLengths) {
  if (!Number.isInteger(min) || !Number.isInteger(max) || min < 1 || min >= max)
    throw new Refusal(400, 'The password lengths are not valid', '密码长度无效')
}
