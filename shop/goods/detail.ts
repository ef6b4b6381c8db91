/*
 * Answers the requests of a goods item's own screen, and small ones such as the recommended member
 * card. The handlers that take a `sku_id` find the size first and answer null if there is none.
 * `viewerOf` then turns the call into a viewer, on whom prices and promotions depend. `detailOf`
 * extends the basic record for that viewer, and `partsOf` separates the promotion so that each
 * endpoint can send it or leave it out.
 */
import {
  recommendedCard,
  afterSaleText,
  countClick,
  goodsDetail,
  goodsForCategory,
  goodsInfo,
  type GoodsRecord,
} from '../../src/features/goods/detailContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { mainSku, skuOf, type Goods, type Sku } from '../catalogue/catalogue.ts'
import { bargains } from '../catalogue/offers/bargains.ts'
import { customerCard } from '../member/levels/cards.ts'
import { ok, on, type Sent } from '../protocol.ts'
import { pictureOf } from './description.ts'
import { filmPath } from './files.ts'
import { onSale } from './find.ts'
import { currentPrice } from './pricing.ts'
import { recordOf } from './records.ts'
import { specificationsOf } from './specifications.ts'
import { soldOf } from './stock.ts'
import { afterSale, attributeRows, contentOf, servicesOf } from './texts.ts'
import { rightTo, specialFor, termsOf, viewerOf, type Viewer } from './viewer.ts'

/** Goods of the same shelf. */
const relatedTo = ({ goods_id, categories }: Goods) =>
  onSale
    .filter((other) => other.goods_id !== goods_id && other.categories[2]?.id === categories[2]?.id)
    .slice(0, 5)

/**
 * Offers are matched by object identity, so this needs the catalogue's own goods object, not a
 * copy.
 */
const bargainOf = (goods: Goods) => bargains.find((offer) => offer.goods === goods)

/**
 * A discount and a bargain can both be listed. A special of any other kind adds no entry here.
 */
const promotionsOf = (goods: Goods, viewer: Viewer) => [
  ...(specialFor(goods, viewer)?.kind === 'discount' ? [{ discount_id: goods.goods_id }] : []),
  ...(bargainOf(goods) ? [{ bargain_id: bargainOf(goods)?.id }] : []),
]

/**
 * `detailOf` adds this only to goods whose second category starts with one of two names.
 */
const community = {
  qr_state: 1,
  qr_name: '慢病用药交流群',
  community_describe: '新品、到货和用药知识，先在群里知道',
  qr_img: `upload/qrcode/${encodeURIComponent('https://example.com/community')}.png`,
}

/** The whole record, for the goods' own screen. */
export function detailOf(sku: Sku, viewer: Viewer): Sent<GoodsRecord> {
  const { goods } = sku
  const { insured, use, goods_id, skus } = goods
  // With one size, `sku_images` holds pictures 1, 2 and 3; with several, only picture 1.
  // `goods_image` holds 2 and 3 either way. The spreads of the basic record and the specifications
  // must stay first, since later fields replace earlier ones of the same name. Conditional spreads
  // leave their fields out entirely when the condition fails.
  const pictures = [2, 3].map((number) => pictureOf(sku, number))
  return {
    ...recordOf(sku, viewer),
    ...specificationsOf(sku, viewer.shop),
    introduction: use,
    sale_num: soldOf(goods),
    // With a choice of sizes, the app shows the pictures of the goods after those of the size.
    sku_images: (skus.length > 1 ? [pictureOf(sku)] : [pictureOf(sku), ...pictures]).join(','),
    goods_image: pictures.join(','),
    video_url: goods.video ? filmPath : '',
    ...(goods.presale && { presale_id: goods.goods_id }),
    goods_promotion: promotionsOf(goods, viewer),
    goods_attr_show: attributeRows(sku),
    goods_service: servicesOf(goods),
    goods_content: contentOf(sku),
    ...(insured && { yibao_type: goods_id % 2 ? '医保甲类' : '医保乙类', yibao_no: `X99Y${goods_id}` }),
    ...(/^(心脑血管|呼吸科用药)/.test(goods.categories[1]?.name ?? '') && { qr_data: community }),
    evaluate: viewer.shop.reviews.of(goods).length,
  }
}

/** Separates the promotion. `goodsDetail` sends it next to the record, and the other endpoints leave it out. */
const partsOf = ({ promotion_label, promotion_info, promotion_color, ...record }: Sent<GoodsRecord>) => ({
  record,
  beside: { promotion_label, promotion_info, promotion_color },
})

export const detailRoutes = [
  on(goodsDetail, (call) => {
    const sku = skuOf(call.fields.sku_id)
    if (!sku) return ok(null)
    const viewer = viewerOf(call)
    const { record, beside } = partsOf(detailOf(sku, viewer))
    // The related goods are built for the same viewer, each in its main size, so they follow the
    // same rights and prices as the item itself.
    return ok({
      goods_sku_detail: record,
      ...beside,
      goods_relation: relatedTo(sku.goods).map((goods) => recordOf(mainSku(goods), viewer)),
    })
  }),

  ...[goodsInfo, goodsForCategory].map((endpoint) =>
    on(endpoint, (call) => {
      const sku = skuOf(call.fields.sku_id)
      return ok(sku ? partsOf(detailOf(sku, viewerOf(call))).record : null)
    }),
  ),

  on(recommendedCard, (call) => {
    const viewer = viewerOf(call)
    const sku = skuOf(call.fields.sku_id)
    // A viewer without the right to see the price gets null, as the member price would give it
    // away.
    if (!sku || !rightTo(sku.goods, viewer).view_price) return ok(null)
    // The same size is priced twice, the second time for a copy of the viewer that has the card,
    // so `viewer` itself stays unchanged. Prices are in cents: 1250 against 1180 saves 70 and
    // gives null, while 1250 against 1150 saves 100 and is recommended.
    const price = currentPrice(termsOf(sku, viewer))
    const member_price = currentPrice(termsOf(sku, { ...viewer, withCard: true }))
    // The card is only recommended if it saves at least one yuan.
    if (price - member_price < 100) return ok(null)
    return ok({ level_name: customerCard.level_name, member_price: formatCents(member_price) })
  }),

  on(afterSaleText, () => ok({ is_display: 1, content: afterSale })),
  on(countClick, () => ok()),
]
