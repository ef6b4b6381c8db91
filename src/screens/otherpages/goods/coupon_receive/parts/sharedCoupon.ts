import type { Query } from '@/platform/screens'
import { sceneParts } from '@/services/scene'

/**
 * The coupon that a link or a scanned code leads to, and who has shared it. A code holds them in `scene`, as in
 * "coupon_type_id-5&source_member-101".
 */
export function sharedCoupon({ scene, ...query }: Query) {
  const find = (name: string) =>
    sceneParts(scene)
      .findLast((part) => part.includes(name))
      ?.split('-')[1] ?? query[name]
  return { coupon_type_id: find('coupon_type_id'), source_member: find('source_member') }
}
