import type { Query } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { sceneParts } from '@/services/scene'

/** 1 when the user has come by a QR code for trying out payments. */
export const testPayment = stored('is_test', 0)

/**
 * Reads what a goods screen is opened with: from its address, or from the `scene` of a QR code, as in "sku_id-25&m-7"
 * for goods 25, shared by member 7. `names` are the parameters for the goods, each with its name in QR codes. If one of those
 * names contains another, the longer one has to come first.
 */
export function readParameters(query: Query, names: Readonly<Record<string, string>>) {
  const ids = Object.fromEntries(
    Object.entries(names).map(([name, short]) => [name, query[short] || query[name] || '0']),
  )
  let sharer = query.source_member
  let isForTests = false
  for (const part of sceneParts(query.scene)) {
    const [, value = ''] = part.split('-')
    const [name] = Object.entries(names).find(([, short]) => part.includes(short)) ?? []
    if (name && value) ids[name] = value
    if (part.includes('m')) sharer = value
    if (part.includes('is_test')) isForTests = true
  }
  return { ids, sharer, isForTests, preview: Number(query.preview ?? 0) || 0 }
}
