import type { ShopState } from '../state.ts'
import { activities } from './activities.ts'
import { cabinets, openBox, type BoxSale } from './cabinets.ts'
import { record } from './draws.ts'
import { join, launch, packets } from './packets.ts'

/** What customers won before the shop started: nine prizes in each game, the last one more than a day ago. */
export function createGameHistory(shop: ShopState) {
  const customers = shop.members.filter(({ role }) => role === 'customer')
  const now = Math.floor(Date.now() / 1000)
  for (const activity of activities) {
    const prizes = activity.awards.filter(({ chance }) => chance)
    if (!prizes.length) continue
    for (let age = 9; age > 0; age--) {
      const member = customers[age % 3 ? (age * 3 + activity.id) % customers.length : 0]
      const award = prizes[(age * 5) % prizes.length]
      // All customers still have their draws of today.
      if (member) record(shop, { activity, member, award, time: now - age * age * 7 * 3600 - 24 * 3600 })
    }
  }

  // Red packets: one that was split, one whose group stayed too small, and one that waits for one more member, with
  // their ages in hours.
  const groups: [hongbao_id: number, age: number, places: number[]][] = [
    [4, 70 * 24, [0, 7, 8]],
    [2, 90, [0, 9]],
    [3, 20, [10, 11, 12, 13, 14, 15]],
  ]
  for (const [id, age, places] of groups) {
    const packet = packets.find(({ hongbao_id }) => hongbao_id === id)
    const [first, ...others] = places.flatMap((place) => customers[place] ?? [])
    const time = now - age * 3600
    const group = packet && first && launch(shop, packet, first, time)
    if (group) for (const other of others) join(shop, group, other, time + 3600)
  }

  // Blind boxes: those whose prizes wait for customer 101, and those that others have opened.
  const [cabinet] = cabinets
  if (!cabinet) return
  for (const { blindbox_goods_id, out_trade_no, member, sku } of shop.blindBoxes) {
    const time = now - blindbox_goods_id * 26 * 3600
    shop.boxSales.push({ cabinet, blindbox_goods_id, out_trade_no, member, sku, time })
  }
  for (const [index, member] of customers.slice(6, 11).entries()) {
    const blindbox_goods_id = cabinet.blindbox_id * 1000 + 2 + index * 3
    const out_trade_no = `MH2026${blindbox_goods_id}`
    const sale: BoxSale = { cabinet, blindbox_goods_id, out_trade_no, member, time: now }
    openBox(shop, sale)
    shop.boxSales.push({ ...sale, time: now - (index + 1) * 9 * 3600 })
  }
}
