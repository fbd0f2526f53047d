/*
 * Lists and edits the roles in the settings. Adding and modifying share one `save`, which checks
 * the form before it replaces the whole list, so a refused form changes nothing.
 */
import type { RoleForm } from '@/shared/wire/accounts'
import type { Identifier } from '@/shared/wire/identifier'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { checkLengths, findRecord, nextId, withRecord } from './records'

/**
 * The ids follow from the order, 1 for Admin up to 5 for Settings. Saved roles refer to them, so a
 * new authority belongs at the end.
 */
export const AUTHORITIES = ['Admin', 'Program', 'Installation', 'Move', 'Settings'].map(
  (authorityName, place) => ({ id: place + 1, authorityName }),
)

export function roleRoutes({ settings }: Box): Routes {
  function save(id: Identifier, form: RoleForm) {
    const { roleName, details, passwdMinLen, passwdMaxLen, authorityIds } = form
    const { roles } = settings.now
    // The role's own id is left out of the comparison, or it couldn't be saved under its present
    // name.
    if (!roleName.trim() || roles.some((role) => role.id !== id && role.roleName === roleName))
      throw new Refusal(400, 'The name is empty or in use', '名称为空或已被使用')
    checkLengths(form)
    // Picked field by field, so that anything else in the request isn't stored.
    const role = { id, roleName, details, passwdMinLen, passwdMaxLen, authorityIds }
    settings.set({ roles: withRecord(roles, role) })
    return true
  }

  return {
    'GET /api/authority/role-list': () =>
      settings.now.roles.map(({ authorityIds, ...role }) => ({
        ...role,
        authorityList: AUTHORITIES.map((one) => ({
          ...one,
          checked: authorityIds.includes(one.id),
        })),
      })),
    'POST /api/authority/add-role': (form) => save(nextId(settings.now.roles), form),
    'POST /api/authority/modify-role': (form) =>
      save(findRecord(settings.now.roles, form.id).id, form),
    'POST /api/authority/delete-role'({ ids }) {
      // One role in use refuses the whole request. Accounts thus keep a role that `findRecord` can
      // find.
      if (settings.now.accounts.some(({ roleId }) => ids.includes(roleId)))
        throw new Refusal(400, 'The group still has users', '该用户组下仍有用户')
      settings.set({ roles: settings.now.roles.filter(({ id }) => !ids.includes(id)) })
      return true
    },
  }
}
