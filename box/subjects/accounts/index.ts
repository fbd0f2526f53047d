/*
 * Puts together the roles, accounts and password rules of the box: their factory values, the
 * routes that edit them and flat tables of them. All of it lives in the settings, and the handlers
 * read `settings.now` at each request, so they answer with the latest edit. The policy's own
 * routes are made here and merged with those for roles and users.
 */
import { DEFAULT_POLICY, USUAL_LENGTHS } from '@/shared/wire/accounts'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { checkLengths } from './records'
import { roleRoutes } from './roles'
import { userRoutes } from './users'

const policyRoutes = ({ settings }: Box): Routes => ({
  'GET /api/authority/customization': () => settings.now.passwordPolicy,
  'POST /api/authority/customization'(changed) {
    // A request changes exactly one field. `{ passwordHistoryLimit: 3 }` gives the value 3 and an
    // empty rest. An empty object gives undefined, which is neither a boolean nor an integer, and
    // a second field lands in `more`; both are refused.
    const [value, ...more] = Object.values(changed)
    const isValid = typeof value === 'boolean' || (Number.isInteger(value) && value >= 0)
    if (!isValid || more.length) throw new Refusal(400, 'The value is not valid', '数值无效')
    settings.set({ passwordPolicy: { ...settings.now.passwordPolicy, ...changed } })
    return value
  },
  'POST /api/authority/reset-default-config'() {
    settings.set({ passwordPolicy: DEFAULT_POLICY })
    return true
  },
  'POST /api/authority/passwd-length-limit'(passwordLengths) {
    checkLengths(passwordLengths)
    settings.set({ passwordLengths })
    return true
  },
})

/** Roles and accounts are kept and checked; nobody logs in with them. */
export default subject({
  settings: {
    roles: [
      {
        id: 1,
        roleName: 'Admin',
        details: 'Sets up the cell',
        authorityIds: [1, 2, 3, 4, 5],
        ...USUAL_LENGTHS,
      },
      {
        id: 2,
        roleName: 'Operator',
        details: 'Runs programs',
        authorityIds: [4],
        ...USUAL_LENGTHS,
      },
    ],
    accounts: [
      {
        id: 1,
        userId: 'admin',
        userName: 'admin',
        roleId: 1,
        status: 1,
        LockStatus: 0,
        passwords: [],
      },
      {
        id: 2,
        userId: 'night',
        userName: 'Night shift',
        roleId: 2,
        status: 1,
        LockStatus: 1,
        passwords: [],
      },
    ],
    passwordPolicy: DEFAULT_POLICY,
    passwordLengths: { passwdMinLen: 1, passwdMaxLen: 128 },
  },
  routes: (box) => ({ ...roleRoutes(box), ...userRoutes(box), ...policyRoutes(box) }),
  // Each row is flattened: the authority ids of Admin become the text "1,2,3,4,5", and accounts
  // lose their password hashes.
  tables: ({ settings }) => ({
    roles: () =>
      settings.now.roles.map((role) => ({ ...role, authorityIds: role.authorityIds.join() })),
    users: () => settings.now.accounts.map(({ passwords: _hashes, ...account }) => account),
  }),
})
