/*
 * Judges the drafts of a role and of a user field by field, giving a translated text for what is
 * wrong and undefined for what is right. `hasFault` reduces such a result to yes or no.
 */
import { t } from '@/texts'

export interface RoleDraft {
  roleName: string
  passwdMinLen?: number
  passwdMaxLen?: number
  details: string
}

export interface UserDraft {
  userId: string
  userName: string
  inputPasswd: string
  confirmPasswd: string
}

/** What is wrong with each field; nothing where it is right. */
export type Faults<Draft> = { [Field in keyof Draft]?: string }

/**
 * Any truthy value counts as right, so a trimmed text or a password can be passed as it is.
 */
const unless = (isRight: unknown, fault: string) => (isRight ? undefined : fault)
/**
 * Goes by the values, since right fields are keys of the object too.
 */
export const hasFault = (faults: object) => Object.values(faults).some(Boolean)

/**
 * A length that is left out becomes 0 and is faulty; NaN is as well, because no comparison with it
 * holds.
 */
export const roleFaults = ({
  roleName,
  passwdMinLen = 0,
  passwdMaxLen = 0,
  details,
}: RoleDraft): Faults<RoleDraft> => ({
  roleName: unless(roleName.trim(), t('Please enter the role name')),
  passwdMinLen: unless(
    passwdMinLen >= 1,
    t(
      'Please enter the minimum password requirement, which must be a number and greater than or equal to 1',
    ),
  ),
  passwdMaxLen: unless(
    passwdMaxLen >= 1,
    t(
      'Please enter the maximum password limit, which must be a number and greater than or equal to 1',
    ),
  ),
  details: unless(details.trim(), t('Please enter role description')),
})

/** A user that exists keeps the password unless one is typed. */
export function userFaults(user: UserDraft, isNew: boolean): Faults<UserDraft> {
  // For a new user an empty confirmation is told as missing and not as a mismatch, since `??`
  // below takes this fault first.
  const missing = (password: string) => unless(password || !isNew, t('Please input a password'))
  // An existing user with "secret" and "" gets the mismatch; with no password typed there is
  // nothing to compare.
  const isSame = user.inputPasswd === user.confirmPasswd || (!isNew && !user.inputPasswd)
  return {
    userId: unless(user.userId, t('Please enter the user ID')),
    userName: unless(user.userName, t('Please enter one user name')),
    inputPasswd: missing(user.inputPasswd),
    confirmPasswd: missing(user.confirmPasswd) ?? unless(isSame, t('Passwords do not match!')),
  }
}
