/*
 * Lists and edits the accounts in the settings, and decides which passwords they may have. Adding
 * and modifying both go through `save`, which checks the user ID, the role and then the password
 * before it stores anything, so a refusal leaves the accounts as they were. Passwords are kept as
 * hashes, the newest first, and both the history check and the trimming rely on that order.
 */
import type { UserForm } from '@/shared/wire/accounts'
import { hashPassword, isPassword } from '../../backend/passwords'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes, Settings } from '../../subject'
import { findRecord, nextId, withRecord, type Account } from './records'

function checkPassword(password: string, account: Account, now: Settings) {
  // The stricter limit wins on both sides: a role with 6 to 20 characters and a box with 1 to 128
  // give 6 to 20.
  const limits = [findRecord(now.roles, account.roleId), now.passwordLengths]
  const min = Math.max(...limits.map(({ passwdMinLen }) => passwdMinLen))
  const max = Math.min(...limits.map(({ passwdMaxLen }) => passwdMaxLen))
  if (password.length < min || password.length > max)
    throw new Refusal(
      400,
      `A password has ${min} to ${max} characters`,
      `密码长度应为 ${min} 到 ${max}`,
    )

  const { passwordCheck, passwordHistoryLimit } = now.passwordPolicy
  // Each word of the ID and the name counts by itself, in any case. For "night" and "Night shift"
  // the password "MyShift7" is refused, as it contains "shift". `match` gives null when there are
  // no words, hence the empty list.
  const names = `${account.userId} ${account.userName}`.toLowerCase().match(/\S+/g) ?? []
  if (passwordCheck && names.some((name) => password.toLowerCase().includes(name)))
    throw new Refusal(400, "The password contains the user's name", '密码中包含用户名')
  // Only the newest hashes up to the limit are compared; a limit of 0 allows any earlier password
  // again.
  if (account.passwords.slice(0, passwordHistoryLimit).some((old) => isPassword(password, old)))
    throw new Refusal(400, 'The password was used before', '该密码曾被使用')
}

export function userRoutes({ settings }: Box): Routes {
  function save(
    kept: Omit<Account, keyof UserForm>,
    { userId, userName, roleId, status }: UserForm,
    password?: string,
  ) {
    const { accounts, roles, passwordPolicy } = settings.now
    const isTaken = accounts.some((one) => one.id !== kept.id && one.userId === userId)
    if (!userId.trim() || isTaken)
      throw new Refusal(400, 'The user ID is empty or in use', '用户 ID 为空或已被使用')
    const account = { ...kept, userId, userName, status, roleId: findRecord(roles, roleId).id }
    // Without a password the list in `kept` stays. An empty text is still a password here, and the
    // length check refuses it.
    if (password !== undefined) {
      checkPassword(password, account, settings.now)
      // With a limit of 3 the new hash is stored before up to three earlier ones.
      const earlier = kept.passwords.slice(0, passwordPolicy.passwordHistoryLimit)
      account.passwords = [hashPassword(password), ...earlier]
    }
    settings.set({ accounts: withRecord(accounts, account) })
    return true
  }

  return {
    'GET /api/authority/user-list': () =>
      settings.now.accounts.map(({ id, userId, userName, status, LockStatus, roleId }) => {
        // This throws for an unknown role, which would fail the whole list. The route that deletes
        // roles prevents it by refusing those in use.
        const { roleName } = findRecord(settings.now.roles, roleId)
        return { id, userId, userName, status, LockStatus, roleName }
      }),
    'POST /api/authority/add-user': (form) =>
      save({ id: nextId(settings.now.accounts), LockStatus: 0, passwords: [] }, form, form.passwd),
    'POST /api/authority/modify-user': (form) =>
      save(findRecord(settings.now.accounts, form.id), form, form.inputPasswd),
    'POST /api/authority/del-user'({ ids }) {
      settings.set({ accounts: settings.now.accounts.filter(({ id }) => !ids.includes(id)) })
      return true
    },
    'POST /api/authority/unlock-user'({ userId }) {
      const { accounts } = settings.now
      const account = accounts.find((one) => one.userId === userId)
      if (!account) throw new Refusal(400, 'There is no such user', '用户不存在')
      settings.set({ accounts: withRecord(accounts, { ...account, LockStatus: 0 }) })
      return true
    },
  }
}
