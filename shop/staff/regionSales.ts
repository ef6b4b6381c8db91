import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import type { ShopState } from '../state.ts'
import { regions, type Region } from './positions.ts'
import { moneyOf, salesOf, sellerOf } from './sales.ts'

/** Whether a region is the one with this id, or belongs to it. */
export function isRegionIn(region: Region | undefined, region_id: number): boolean {
  if (!region) return false
  const above = regions.find((other) => other.region_id === region.pid)
  return region.region_id === region_id || isRegionIn(above, region_id)
}

/** The names from the first level down to a region. */
export function regionPath(region: Region | undefined): string[] {
  if (!region) return []
  return [...regionPath(regions.find(({ region_id }) => region_id === region.pid)), region.name]
}

export const regionsBelow = (region_id = '') => regions.filter(({ pid }) => pid === Number(region_id))

/** The salesmen of a region, their customers and what they have sold. */
export function regionRecord(shop: ShopState, agent: Member, { region_id, level, name }: Region) {
  const { salesmen, customers } = shop.staff.visibleTo(agent)
  const local = salesmen.filter((salesman) => isRegionIn(shop.staff.positionOf(salesman).region, region_id))
  const isLocal = (salesman?: Member) => salesman !== undefined && local.includes(salesman)
  const money = moneyOf(salesOf(shop, agent).filter((order) => isLocal(sellerOf(shop, order))))
  const served = customers.filter(({ parent_id }) => local.some(({ member_id }) => member_id === parent_id))
  return {
    region_id,
    level,
    name,
    total_money: money ? formatCents(money) : 0,
    salesman_count: local.length,
    member_count: served.length,
  }
}
