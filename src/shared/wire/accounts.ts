import type { Identifier } from './identifier'

export interface Role {
  id: Identifier
  roleName: string
  passwdMinLen?: number
  passwdMaxLen?: number
  details: string
  /** Every authority there is; those of the role are checked. */
  authorityList: { id: Identifier; authorityName: string; checked: boolean }[]
}

export interface PasswordLengths {
  passwdMinLen: number
  passwdMaxLen: number
}

/** Of a role that names none. */
export const USUAL_LENGTHS: PasswordLengths = { passwdMinLen: 5, passwdMaxLen: 62 }

export interface RoleForm extends PasswordLengths {
  roleName: string
  details: string
  authorityIds: Identifier[]
}

export interface User {
  id: Identifier
  /** What the user logs in with. */
  userId: string
  userName: string
  roleName: string
  /** 1: enabled. */
  status: 0 | 1
  /** 1: locked after wrong passwords. */
  LockStatus: 0 | 1
}

export interface UserForm extends Pick<User, 'userId' | 'userName' | 'status'> {
  roleId: Identifier
}

export interface PasswordPolicy {
  /** A password may not contain the user's names. */
  passwordCheck: boolean
  maxPasswordAttempts: number
  passwordHistoryLimit: number
}

export const DEFAULT_POLICY: PasswordPolicy = {
  passwordCheck: false,
  maxPasswordAttempts: 5,
  passwordHistoryLimit: 10,
}

declare global {
  interface BoxApi {
    'GET /api/authority/role-list': () => Role[]
    'POST /api/authority/add-role': (role: RoleForm & { id: '' }) => void
    'POST /api/authority/modify-role': (role: RoleForm & { id: Identifier }) => void
    'POST /api/authority/delete-role': (roles: { ids: Identifier[] }) => void

    'GET /api/authority/user-list': () => User[]
    'POST /api/authority/add-user': (user: UserForm & { passwd: string }) => void
    'POST /api/authority/modify-user': (
      user: User & UserForm & { inputPasswd?: string; confirmPasswd?: string },
    ) => void
    'POST /api/authority/del-user': (users: { ids: Identifier[] }) => void
    'POST /api/authority/unlock-user': (user: { userId: string }) => void

    'GET /api/authority/customization': () => PasswordPolicy
    /** Takes one value, and gives it as it is now. */
    'POST /api/authority/customization': (one: Partial<PasswordPolicy>) => boolean | number
    'POST /api/authority/reset-default-config': () => boolean
    'POST /api/authority/passwd-length-limit': (lengths: PasswordLengths) => void
  }
}
