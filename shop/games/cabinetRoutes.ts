/*
 * Turns the app's blind box requests into calls on cabinets.ts and shapes the answers. Stock, sold
 * marks and a member's boxes are worked out from shop.boxSales on each request, so no separate
 * counter has to be kept in step. Money is in cents inside and is converted at this edge, both in
 * the answers and in the price that an order brings along.
 */
import {
  blindBoxCategories,
  blindBoxes,
  blindBoxInfo,
  blindBoxPage,
  boxPrizes,
  createBoxOrder,
  myBlindBox,
  myBlindBoxes,
} from '../../src/features/games/blindBox/contract.ts'
import { formatCents, toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { pictureOf } from '../goods/description.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import * as sales from './cabinets.ts'
import { cabinets, categories, type Cabinet } from './cabinets.ts'

/**
 * A missing id becomes NaN, which equals no cabinet, so it is refused like an unknown one.
 */
function cabinetOf(id?: string) {
  const cabinet = cabinets.find(({ blindbox_id }) => blindbox_id === Number(id))
  if (!cabinet) throw new Refusal('盲盒活动不存在')
  return cabinet
}

const nameOf = ({ blindbox_id, name }: Cabinet) => ({
  blindbox_id,
  blindbox_name: name,
  blindbox_images: '',
})

/**
 * Stock goes down when a box is opened, not when it is ordered. With 27 boxes, 4 opened and 1
 * ordered but unpaid, blindbox_inventory is 23, while blindBoxPage marks 5 as sold.
 */
const countsOf = (shop: ShopState, cabinet: Cabinet, member?: Member) => ({
  ...nameOf(cabinet),
  blindbox_status: sales.statusOf(cabinet),
  blindbox_count: cabinet.count,
  blindbox_inventory: cabinet.count - sales.openedIn(shop, cabinet).length,
  buy_num: member ? sales.openedIn(shop, cabinet, member).length : 0,
})

export const cabinetRoutes = [
  on(blindBoxCategories, () => ok(categories)),
  on(blindBoxes, ({ fields }) => {
    // A missing category gives NaN and "0" gives 0; both are falsy and so mean all categories.
    const category = Number(fields.category_id)
    const found = cabinets.filter(
      (each) => sales.statusOf(each) === 1 && (!category || each.category_id === category),
    )
    return ok(
      pageOf(
        found.map((each) => ({ ...nameOf(each), price: formatCents(each.price) })),
        fields,
      ),
    )
  }),
  on(blindBoxInfo, ({ fields, shop, visitor }) => {
    // Does not use cabinetOf, since an unknown cabinet is answered with null here and not with a
    // refusal.
    const cabinet = cabinets.find(({ blindbox_id }) => blindbox_id === Number(fields.blindbox_id))
    if (!cabinet) return ok(null)
    const goods = cabinet.prizes.map((sku) => ({
      sku_id: sku.sku_id,
      goods_name: sku.goods.name,
      goods_image: pictureOf(sku),
      price: formatCents(sku.price),
    }))
    // Visitors who are not logged in get this too, with a buy_num of 0 and no member_info. The
    // goods are cut into pages only when the request names a page.
    return ok({
      ...countsOf(shop, cabinet, visitor),
      ...sales.periodOf(cabinet),
      price: formatCents(cabinet.price),
      new_price: formatCents(cabinet.newPrice),
      is_new: sales.isNew(shop, visitor) ? 0 : 1,
      is_balance: 1,
      remark: '每个盲盒内有一件商品，开盒后存入盒柜，30天内可填写收货信息免费发货。盲盒售出后不支持退款。',
      goods_list: fields.page ? pageOf(goods, fields).list : goods,
      member_info: visitor ? { balance_total: formatCents(shop.wallets.balanceOf(visitor)) } : undefined,
    })
  }),
  on(blindBoxPage, ({ fields, shop }) => {
    // Ids are numbered within their cabinet: the third box of cabinet 2 is 2003. An order alone,
    // even unpaid, gives status 1.
    const boxes = sales
      .boxesOf(cabinetOf(fields.blindbox_id))
      .map((id) => ({ id, status: sales.isSold(shop, id) ? 1 : 0 }))
    // Always nine boxes a page, whatever page_size the request carries.
    return ok(pageOf(boxes, { page: fields.page, page_size: '9' }))
  }),
  on(createBoxOrder, ({ fields, shop, member }) =>
    ok(
      sales.orderBox(shop, member(), {
        cabinet: cabinetOf(fields.blindbox_id),
        id: Number(fields.blindbox_goods_id),
        price: toCents(fields.price),
        usesBalance: fields.is_balance === '1',
      }),
    ),
  ),

  on(myBlindBoxes, ({ fields, shop, member }) => {
    const customer = member()
    // A cabinet is listed once the customer has opened a box in it; an unpaid order does not
    // count. Without a status, running and ended cabinets both appear.
    const rows = cabinets
      .filter((each) => sales.openedIn(shop, each, customer).length)
      .filter((each) => !fields.status || sales.statusOf(each) === Number(fields.status))
      .map((each) => ({ ...countsOf(shop, each, customer), end_time: sales.periodOf(each).end_time }))
    return ok(pageOf(rows, fields))
  }),
  on(myBlindBox, ({ fields, shop, visitor }) => ok(countsOf(shop, cabinetOf(fields.blindbox_id), visitor))),
  on(boxPrizes, ({ fields, shop, member }) => {
    const customer = member()
    // A diff of "2" asks for everyone's prizes in the cabinet. Trade numbers and order ids are
    // then left out of the rows.
    const isOwn = fields.diff !== '2'
    // openedIn filters into a new array, so sorting the newest first does not reorder
    // shop.boxSales.
    const rows = sales
      .openedIn(shop, cabinetOf(fields.blindbox_id), isOwn ? customer : undefined)
      .sort((one, other) => other.time - one.time)
      .map(({ blindbox_goods_id, out_trade_no, time, sku, member: owner }) => {
        // The delivery is recorded on the opened box, not on the sale; the trade number that
        // openBox copies links the two.
        const sent = shop.blindBoxes.find((box) => box.out_trade_no === out_trade_no)?.sent
        return {
          sku_name: sku?.goods.name ?? '',
          create_time: time,
          nickname: owner.nickname,
          headimg: owner.headimg ?? `upload/head/${owner.nickname}.png`,
          ...(isOwn && {
            blindbox_goods_id,
            out_trade_no,
            sku_image: sku && pictureOf(sku),
            is_dispatch: sent ? 1 : 0,
            order_id: sent?.order_id ?? 0,
          }),
        }
      })
    return ok(pageOf(rows, fields))
  }),
]
