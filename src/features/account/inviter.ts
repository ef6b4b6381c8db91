import { storage } from '@/platform/storage'

/**
 * Stores the inviter for the registration. `scene` is "salesman_id-15" for a salesman and "m-15" for another customer.
 * The latest invitation counts.
 */
export function keepInviter(scene: string) {
  const [, id] = scene.split('-')
  if (!id) return
  const bySalesman = scene.includes('salesman_id')
  storage.set(bySalesman ? 'invite_id' : 'source_member', id)
  storage.remove(bySalesman ? 'source_member' : 'invite_id')
}
