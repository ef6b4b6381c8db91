/*
 * Makes up reviews from fixed lists of comments and customers, and keeps them in memory. The first
 * request for a goods item builds its list, with goods_id deciding the number and content of the
 * reviews. Later requests get the same array, and new reviews are put at its front.
 */
import type { WholeEvaluation } from '../../src/features/goods/evaluationContract.ts'
import { mainSku, type Goods, type Sku } from '../catalogue/catalogue.ts'
import { pictureOf } from './description.ts'

/** Stars, what the customer wrote, the shop's answer, and a follow-up some days later. */
type Comment = [scores: number, content: string, answer?: string, followUp?: string]
/**
 * An empty string keeps the place of the shop's answer when there is only a follow-up.
 */
const comments: [Comment, ...Comment[]] = [
  [5, '发货很快，包装完好，效期也新，店里一直在卖这个牌子。'],
  [5, '随货附了检验报告，验收很省事，价格比原来的渠道低一些。', '感谢您的认可，常备库存，欢迎随时补货。'],
  [4, '东西没问题，就是外箱有点压痕，里面没受影响。', '已反馈给仓库加强外箱防护，给您添麻烦了。'],
  [5, '老顾客点名要的，回购第三次了。', '', '又补了两件，效期还是很新，放心。'],
  [5, '次日就到，客服回复也及时。'],
  [3, '比预计晚了一天到货，其他都好。', '近期订单较多，物流略有延迟，我们已协调加快。'],
  [5, '规格齐全，陈列效果不错，动销可以。'],
  [4, '价格合适，希望多做些活动。'],
  [5, '批号和发票都对得上，GSP 检查时资料很全。', '', '年底盘点没有发现破损，会继续采购。'],
  [
    2,
    '有一盒封口松了，联系客服后补发了新的。',
    '非常抱歉，已为您补发，并加强出库检查。',
    '补发的已收到，处理态度很好。',
  ],
  [5, '好'],
  [5, '质量稳定，诊所常用。'],
]

const customers: [string, ...string[]] = [
  '康宁大药房',
  '新源诊所',
  '百合药店',
  '和安堂',
  '仁济门诊部',
  '李记药房',
  '福康',
  '向阳社区卫生站',
]

const day = 86_400
/** How many reviews goods have; some have none. */
const counts: [number, ...number[]] = [0, 2, 5, 12, 1, 27, 0, 8]

/** Always picks the same item for the same number. */
const pick = <Item>(list: [Item, ...Item[]], number: number) => list[number % list.length] ?? list[0]

function review(sku: Sku, index: number): WholeEvaluation {
  // Steps of 5 through 12 comments repeat none before all have been used.
  const number = sku.goods.goods_id + index * 5
  const [scores, content, explain_first = '', again_content = ''] = pick(comments, number)
  const pictures = [pictureOf(sku), pictureOf(sku, 2), pictureOf(sku, 3)].slice(0, number % 4)
  const member_name = pick(customers, number + index)
  // The list must run from new to old. Each index adds 3 days, number % 3 takes back at most 1,
  // and the seconds less than 1, so every review is older than the one before. For goods_id 10,
  // the first two are at least 3 and 5 days old.
  return {
    member_headimg: number % 3 ? `upload/head/${member_name}.png` : '',
    member_name,
    is_anonymous: number % 4 === 1 ? 1 : 0,
    create_time:
      Math.floor(Date.now() / 1000) - (2 + index * 3 + (number % 3)) * day - ((number * 4177) % day),
    scores,
    content,
    images: pictures.join(','),
    explain_first,
    again_content,
    again_is_audit: again_content && number % 5 ? 1 : 0,
    again_images: again_content && number % 2 ? pictureOf(sku, 3) : '',
    again_explain: again_content && number % 3 === 0 ? '感谢您的持续支持！' : '',
  }
}

/** What customers have written about the goods, the newest first. */
export function createReviews() {
  const known = new Map<Goods, WholeEvaluation[]>()
  function of(goods: Goods) {
    // Virtual goods start without reviews. The others take their skus in turn, and the main one if
    // there are none.
    const reviews =
      known.get(goods) ??
      Array.from({ length: goods.virtual ? 0 : pick(counts, goods.goods_id) }, (_, index) =>
        review(goods.skus[index % goods.skus.length] ?? mainSku(goods), index),
      )
    known.set(goods, reviews)
    return reviews
  }
  // Calling of first builds and stores the list, so a new review joins the made-up ones instead of
  // replacing them.
  return { of, add: (goods: Goods, latest: WholeEvaluation) => of(goods).unshift(latest) }
}
