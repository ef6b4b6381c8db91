import { storage } from '@/platform/storage'

/**
 * Keeps who invited this customer, for the registration. An invitation code says "salesman_id-15" for one of the shop's
 * salesmen and "m-15" for another customer; the latest invitation is the one that counts.
 */
export function keepInviter(scene: string) {
  const [, id] = scene.split('-')
  if (!id) return
  const bySalesman = scene.includes('salesman_id')
  storage.set(bySalesman ? 'invite_id' : 'source_member', id)
  storage.remove(bySalesman ? 'source_member' : 'invite_id')
}
