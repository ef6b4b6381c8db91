/*
 * Looks up a layout by name and sends it as JSON text, or an empty object.
 */
import { diyInfo } from '../../src/features/layouts/contract.ts'
import { ok, on } from '../protocol.ts'

export const layoutRoutes = [
  on(diyInfo, ({ fields, shop }) => {
    const layout = shop.layouts.get(fields.name ?? '')
    return ok(layout ? { value: JSON.stringify(layout) } : {})
  }),
]
