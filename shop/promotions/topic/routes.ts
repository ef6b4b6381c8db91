/*
 * Serves the list of topic campaigns and the goods of one campaign, together with the detail and
 * checkout routes of topics. Both lists are filtered or looked up in the fixed `topics`, cut to a
 * page by `pageOf`, and only then turned into records, so the counts cover all matches and not
 * just the page.
 */
import { topicGoodsPage, topicPage } from '../../../src/features/promotions/topic/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { mainSku } from '../../catalogue/catalogue.ts'
import { currentRun } from '../../catalogue/offers/periods.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { attributesOf, descriptionOf } from '../../goods/description.ts'
import { yuanFor } from '../../goods/offers.ts'
import { rightTo, viewerOf, type Viewer } from '../../goods/viewer.ts'
import { ok, on, pageOf } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { topicCheckout } from './checkout.ts'
import { topicDetailRoutes } from './detail.ts'
import { topics, type TopicOffer } from './offers.ts'

/** A campaign with the price of its first goods, for customers who may see that. */
function recordOf(topic: TopicOffer, viewer: Viewer) {
  const { topic_id, name, run, recommended, rate, freeShipping, goods } = topic
  // A campaign repeats, so its start and end are those of the run that `viewer.now` falls in.
  const { start, end } = currentRun(viewer.now, run)
  const [first] = goods
  // The right to see the price is judged by the first goods alone, whose price is the one shown.
  // Without any goods the right counts as missing and the amount as 0.
  const yuan = yuanFor(Boolean(first && rightTo(first, viewer).view_price))
  return {
    topic_id,
    topic_name: name,
    topic_adv: pictureOf(topic),
    start_time: start,
    end_time: end,
    recommend_way: recommended,
    attr: { attr_country_code: '' },
    is_getfree: 0 as const,
    promotion_type: 1,
    is_free_shipping: freeShipping ? 1 : 0,
    discount_price: yuan(first ? Math.round(mainSku(first).price * rate) : 0),
    member_price: '',
  }
}

const pictureOf = ({ name, words }: TopicOffer) => `upload/advert/710x355/${name}_${words}.jpg`

/**
 * Empty parts must go before the conversion, as `Number('')` is 0: a blank field would otherwise
 * ask for topic 0 and find nothing. '3,,5' gives 3 and 5.
 */
const idsIn = (text = '') => text.split(',').filter(Boolean).map(Number)

export const topicRoutes = [
  ...topicDetailRoutes,

  on(topicPage, (call) => {
    const { category_id, goods_id_arr } = call.fields
    // No ids means no filter by id. With ids and a category, a campaign has to match both, and one
    // of its goods in the category is enough.
    const ids = idsIn(goods_id_arr)
    const found = topics.filter(
      ({ topic_id, goods }) =>
        (!ids.length || ids.includes(topic_id)) &&
        (!category_id ||
          goods.some(({ categories }) => categories.some(({ id }) => id === Number(category_id)))),
    )
    const { list, ...counts } = pageOf(found, call.fields)
    return ok({ ...counts, list: list.map((topic) => recordOf(topic, viewerOf(call))) })
  }),

  on(topicGoodsPage, ({ fields }) => {
    const topic = topics.find(({ topic_id }) => topic_id === Number(fields.topic_id))
    if (!topic) throw new Refusal('专题活动不存在')
    // The rows are lines, one for each size, so goods with three sizes take three places in the
    // page and in the count.
    const { list, ...counts } = pageOf(topic.lines, fields)
    return ok({
      ...counts,
      topic_adv: pictureOf(topic),
      bg_color: topic.colour,
      list: list.map(({ id, sku, price }) => ({
        id,
        sku_name: descriptionOf(sku).sku_name,
        sku_image: descriptionOf(sku).goods_image,
        price: formatCents(sku.price),
        topic_price: formatCents(price),
        goods_attr_format: attributesOf(sku),
      })),
    })
  }),
  ...routesFor(topicCheckout),
]
