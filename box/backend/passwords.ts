/*
 * Turns passwords into salted scrypt hashes and checks them.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

/** Only this is kept of a password. */
export function hashPassword(password: string) {
  const salt = randomBytes(16)
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function isPassword(password: string, hashed: string) {
  // The stored salt must go back into scrypt, or the same password gives another hash.
  const [salt, hash] = hashed.split(':').map((part) => Buffer.from(part, 'hex'))
  return timingSafeEqual(scryptSync(password, salt, 32), hash)
}
