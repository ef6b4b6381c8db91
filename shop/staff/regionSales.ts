import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import type { ShopState } from '../state.ts'
import { regions, type Region } from './positions.ts'
import { moneyOf, salesOf } from './sales.ts'

/** Whether a region is another one or lies in it. */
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

/** What the salesmen of a region have sold to their own customers. */
export function regionRecord(shop: ShopState, agent: Member, { region_id, level, name }: Region) {
  const { salesmen, customers } = shop.staff.visibleTo(agent)
  const ids = salesmen
    .filter((salesman) => isRegionIn(shop.staff.positionOf(salesman).region, region_id))
    .map(({ member_id }) => member_id)
  const served = customers.filter(({ parent_id }) => parent_id && ids.includes(parent_id))
  const money = moneyOf(salesOf(shop, agent).filter(({ buyer }) => served.includes(buyer)))
  return {
    ...{ region_id, level, name },
    total_money: money ? formatCents(money) : 0,
    salesman_count: ids.length,
    member_count: served.length,
  }
}
