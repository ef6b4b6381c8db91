import type { Unfound } from '@/features/member/doubts'
import { optional, readAs } from '@/platform/json'
import { within } from '@/platform/wait'
import { endpoint, typed } from '@/services/endpoint'
import { everyRow } from '@/services/everyRow'
import { request } from '@/services/request'
import type { Route } from '@/services/routeTable'
import { timeStampTurnTime } from '@/services/time'

const record: Record<string, unknown> = {}

/**
 * Where the shop lists an order, and how to recognise the order there. If the answer to its creation gets lost, the app finds the
 * order by this, even after a reload.
 */
export const noListing = {
  path: '',
  /** The screen where the customer finds the order. */
  shownAt: '/pages/order/list/list',
  /** The fields of the request for the list. */
  fields: record,
  /** A second list that may have the order instead. */
  also: optional({ path: '', fields: record }),
  /** Names the field with the order's id, which is 0 as long as there is no order. */
  id: '',
  /** Names the field with the same value as the lost answer. Not every list has it. */
  answer: 'out_trade_no',
  /** The numbers that the order must have in these fields. */
  like: record,
  /** The lines that were sent. The order has them in `order_goods`, perhaps with gifts. */
  goods: [{ sku_id: 0, num: 0 }],
  /** The ids that were listed before the order was sent; absent when the shop didn't list them in time. */
  known: optional([0]),
  /** Names the field with the time when the order was created. Not every list has it. */
  time: '',
  /** When the shop prepared the checkout, by its own clock, in seconds. Without `known`, later orders count as new. */
  proposed: 0,
}
type Listing = typeof noListing
export type OrderListing = Pick<Listing, 'path' | 'fields' | 'id'> & Partial<Listing> & { shownAt?: Route }

/** How many seconds to wait for a list. The request itself may take a minute to fail. */
const patience = 10

/** The rows of a list; a single record is treated as one row. Absent when the shop refuses or doesn't answer. */
async function listed({ path, fields }: Pick<Listing, 'path' | 'fields'>) {
  const list = endpoint(path, { strict: true, needs: true, fields: typed<object>(), data: record })
  const { data: rows } = await everyRow(async (page) => {
    const { data, ...reply } = await request(list, { ...fields, ...page })
    return { ...reply, data: { list: 'list' in data ? readAs(data.list, [record]) : [data] } }
  })
  return rows
}

/** The rows that may include the order, and whether the shop has sent all of them within so many seconds. */
async function rowsOf(
  { also, ...place }: Pick<Listing, 'path' | 'fields'> & Partial<Listing>,
  seconds: number,
) {
  const lists = await Promise.all(
    [place, ...(also ? [also] : [])].map((each) => within(seconds, listed(each))),
  )
  return { rows: lists.flatMap((rows) => rows ?? []), areAll: !lists.includes(undefined) }
}

const idOf = (row: Record<string, unknown>, { id }: Pick<Listing, 'id'>) => readAs(row[id], 0)

/** Notes what is listed right before an order is sent. Waits less if creation times can also show what is new. */
export async function noteListed(place: OrderListing): Promise<Listing> {
  const { rows, areAll } = await rowsOf(place, place.time ? 2 : patience)
  const known = areAll ? rows.map((row) => idOf(row, place)) : undefined
  return { ...noListing, also: undefined, goods: [], ...place, known }
}

const numOf = (goods: Listing['goods'], sku_id: number) =>
  goods.reduce((sum, line) => sum + (line.sku_id === sku_id ? line.num : 0), 0)

/** Whether so many pieces were ordered, on one line or several. An additional line with the same goods may be a gift. */
const hasOrdered = (lines: Listing['goods'], sku_id: number, num: number) =>
  numOf(lines, sku_id) === num || lines.some((line) => line.sku_id === sku_id && line.num === num)

function isAlike(row: Record<string, unknown>, { like, goods }: Listing) {
  const lines = readAs(row.order_goods, noListing.goods)
  return (
    Object.entries(like).every(([name, value]) => Number(row[name]) === Number(value)) &&
    goods.every(({ sku_id }) => hasOrdered(lines, sku_id, numOf(goods, sku_id)))
  )
}

/**
 * Looks for an order that wasn't listed before. Once found, resolves with the answer that got lost, or an empty text if the list
 * doesn't have that. Resolves with 'untellable' if there may be new orders, but none can be recognised as the one that was sent:
 * the shop may have changed its details.
 */
export async function findListed(listing: Listing): Promise<{ answer: string } | Unfound> {
  const { known, time, proposed, answer } = listing
  const timeOf = (row: Record<string, unknown>) => readAs(row[time], 0)
  const { rows, areAll } = await rowsOf(listing, patience)
  const added = rows.filter((row) => {
    const id = idOf(row, listing)
    return id !== 0 && (known ? !known.includes(id) : !timeOf(row) || timeOf(row) >= proposed)
  })
  const order = added.find((row) => (known || timeOf(row)) && isAlike(row, listing))
  if (order) return { answer: readAs(order[answer], '') }
  if (!areAll) return 'silent'
  return added.length ? 'untellable' : 'nothing'
}

const hour = 3600

/**
 * Where the shop lists ordinary orders and those of most promotions: among the user's recent own orders. If a salesman orders for
 * a `customer` (a name), the order is among those of the salesman's customers or, with `maybeOwn`, perhaps the salesman's own.
 */
export function ordinaryListing(
  goods: Listing['goods'],
  proposed: number,
  customer?: string,
  maybeOwn = false,
): OrderListing {
  const fields = {
    order_status: 'all',
    order_id: 0,
    // The phone's date may be a day ahead of the shop's.
    start_time: timeStampTurnTime(proposed - 6 * hour, true),
    // The shop may or may not include the last day.
    end_time: timeStampTurnTime(proposed + 48 * hour, true),
  }
  const own = { path: '/api/order/lists', fields: { ...fields, keyword: '' } }
  return {
    ...(customer === undefined
      ? { ...own, shownAt: '/pages/order/list/list' }
      : {
          path: '/api/FenxiaoAgent/getAgentOrderList',
          shownAt: '/tosubcontract/customerorder/list/list',
          fields: { ...fields, order_no: '', nicknameMobile: customer, erpUidCode: '' },
          also: maybeOwn ? own : undefined,
        }),
    id: 'order_id',
    goods: goods.map(({ sku_id, num }) => ({ sku_id, num })),
    time: 'create_time',
    proposed,
  }
}
