import { storage } from '@/platform/storage'

/**
 * Counts the logins on this phone. A request remembers the number, so that its late answer can't change a later login.
 */
let login = 0

export const currentLogin = () => login

export const storedToken = () => storage.get('token') || undefined

export function beginLogin(token: string) {
  login += 1
  storage.set('token', token)
  storage.remove('loginLock')
  storage.remove('unbound')
  storage.remove('authInfo')
  // May belong to another customer.
  storage.remove('userInfo')
}

/** After a logout, or when the shop has ended the login. */
export function endLogin() {
  login += 1
  storage.remove('token')
  storage.set('loginLock', 1)
  storage.remove('userInfo')
}

export const renewToken = (token: string) => storage.set('token', token)

export const dropToken = () => storage.remove('token')
