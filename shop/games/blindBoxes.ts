/*
 * Shows the prize of an opened blind box and lets its owner order the delivery once. Both routes
 * find the box through boxOf, by trade number and owner. Boxes come from the seeds here or from
 * openBox in cabinets.ts, and the order kept in sent marks a box as used up.
 */
import { boxDetail, prizeOrder } from '../../src/features/games/blindBox/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { goodsNamed, mainSku, type Sku } from '../catalogue/catalogue.ts'
import { readChoices } from '../checkout/choices.ts'
import { addressKind, checkAddress, deliveryOf } from '../checkout/delivery.ts'
import { refuseOrder } from '../checkout/refusals.ts'
import { recordOf } from '../goods/records.ts'
import { viewerOf } from '../goods/viewer.ts'
import type { Order } from '../orders/order.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { sendPrize } from './sendPrize.ts'

/** A blind box that a customer has opened, with what it held. */
interface OpenedBox {
  blindbox_goods_id: number
  /** The trade number of the payment for the box. */
  out_trade_no: string
  /**
   * Compared by identity in boxOf, so this must be the very object that member() returns, not a
   * copy.
   */
  member: Member
  sku: Sku
  /** Until when the prize can be sent, in seconds. */
  end_time: number
  /** The order by which the prize is sent. */
  sent?: Order
}

/**
 * In seconds, like end_time: 2,592,000.
 */
const month = 30 * 24 * 3600

const seeds = ['红枣姜茶', '药师继续教育课程', '桂圆枸杞膏']

/**
 * Gives no boxes when the seeded customer is not among the members. Trade numbers are padded to
 * six digits, so the first box gets MH2026000001.
 */
export function createBlindBoxes(members: readonly Member[]): OpenedBox[] {
  const member = members.find(({ username }) => username === 'kangning')
  if (!member) return []
  const end_time = Math.floor(Date.now() / 1000) + month
  return seeds.map((name, index) => ({
    blindbox_goods_id: index + 1,
    out_trade_no: `MH2026${String(index + 1).padStart(6, '0')}`,
    member,
    sku: mainSku(goodsNamed(name)),
    end_time,
  }))
}

/**
 * Another member's box is refused in the same words as an unknown trade number.
 */
function boxOf({ shop, member }: Pick<Call, 'shop' | 'member'>, out_trade_no?: string) {
  const owner = member()
  const box = shop.blindBoxes.find((each) => each.out_trade_no === out_trade_no && each.member === owner)
  if (!box) throw new Refusal('奖品不存在')
  return box
}

export const blindBoxRoutes = [
  on(boxDetail, (call) => {
    const { sku, end_time, blindbox_goods_id, out_trade_no } = boxOf(call, call.fields.out_trade_no)
    const { sku_id, sku_name, sku_image } = recordOf(sku, viewerOf(call))
    // Seeded boxes were never ordered from a cabinet, so no sale is found for them and blindbox_id
    // is sent as 0.
    const sale = call.shop.boxSales.find((other) => other.out_trade_no === out_trade_no)
    return ok({
      sku_id,
      sku_name,
      sku_image,
      blindbox_goods_id,
      end_time,
      price: formatCents(sku.price),
      blindbox_id: sale?.cabinet.blindbox_id ?? 0,
      is_virtual: sku.goods.virtual ? 1 : 0,
    })
  }),
  on(prizeOrder, (call) => {
    const { shop, fields } = call
    const { delivery } = readChoices(fields)
    const member = call.member()
    const box = boxOf(call, fields.out_trade_no)
    if (box.sent) throw refuseOrder('choice', '奖品已发货')
    const { sku, blindbox_goods_id } = box
    // The app must name the same goods and box as the stored record; the prize sent is always
    // taken from that record.
    const isSame =
      sku.sku_id === Number(fields.sku_id) && blindbox_goods_id === Number(fields.blindbox_goods_id)
    if (!isSame) throw refuseOrder('choice', '奖品不存在')
    const isVirtual = Boolean(sku.goods.virtual)
    const address = shop.addresses.defaultOf(member.member_id, addressKind(delivery))
    // Virtual goods are not delivered to an address, so theirs is not checked.
    if (!isVirtual) checkAddress(delivery, address, [sku.goods])
    // Set only once sendPrize has returned. If it throws, the box stays unsent and the customer
    // can try again.
    box.sent = sendPrize(shop, member, sku, deliveryOf(delivery, address, isVirtual, shop.localHours))
    return ok(box.sent.order_id)
  }),
]
