/*
 * Turns a password into `salt:hash` for storing, and checks one by hashing it again with the
 * stored salt.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

export function hashPassword(password: string, salt = randomBytes(16).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function checkPassword(password: string, stored: string): boolean {
  if (!stored) return false
  const [salt = ''] = stored.split(':')
  // `timingSafeEqual` throws if the lengths differ, so `stored` must come from `hashPassword`.
  return timingSafeEqual(Buffer.from(hashPassword(password, salt)), Buffer.from(stored))
}
