import { storage } from '@/platform/storage'

/**
 * The login on this phone. A request remembers under which login it was sent, so that its late answer can't touch
 * the login that came after.
 */
let login = 0

export const currentLogin = () => login

export const storedToken = () => storage.get('token') || undefined

/** A user has logged in. */
export function beginLogin(token: string) {
  login += 1
  storage.set('token', token)
  storage.remove('loginLock')
  storage.remove('unbound')
  storage.remove('authInfo')
  // It may be another customer's.
  storage.remove('userInfo')
}

/** The user is logged out, by choice or by the shop. */
export function endLogin() {
  login += 1
  storage.remove('token')
  storage.set('loginLock', 1)
  storage.remove('userInfo')
}

/** The shop gives the same login another token. */
export const renewToken = (token: string) => storage.set('token', token)

export const dropToken = () => storage.remove('token')
