/*
 * Serves the growth levels, the cards on sale and the purchase agreement, and takes orders for
 * cards. An order is checked for the customer's role, the card and the period before a payment is
 * opened. The card is not handed over here: `openCard` goes along as a callback of the payment.
 */
import { firstCard } from '../../../src/features/member/contract.ts'
import {
  cardAgreement,
  createCardOrder,
  customerCards,
  memberLevels,
} from '../../../src/features/member/levels/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { ok, on } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { cardRecord, cardsOnSale, customerCard, openCard, periodOf } from './cards.ts'
import { growthLevels } from './levels.ts'

const agreement = {
  title: '客户卡购买协议',
  content: [
    '<p>一、客户卡自支付成功之时起生效，在所购有效期内持续有效。</p>',
    '<p>二、同一张客户卡可以续费，有效期自动顺延；购买另一张客户卡后，原客户卡随即失效，剩余有效期不予折算。</p>',
    '<p>三、客户卡仅限购买账户本身使用，不得转让、出借或转售。</p>',
    '<p>四、开卡礼包于支付成功后立即发放至账户，优惠券请在有效期内使用。</p>',
    '<p>五、客户卡为虚拟商品，一经开通不支持退款。</p>',
  ].join(''),
}

export const levelRoutes = [
  on(memberLevels, () => ok(growthLevels)),
  on(customerCards, () => ok(cardsOnSale.map(cardRecord))),
  on(firstCard, ({ member }) =>
    ok(member().role === 'customer' ? { level_name: customerCard.level_name } : null),
  ),
  on(cardAgreement, () => ok(agreement)),
  on(createCardOrder, ({ fields, shop, member }) => {
    const customer = member()
    if (customer.role !== 'customer') throw new Refusal('仅客户可开通客户卡')
    const card = cardsOnSale.find(({ level_id }) => level_id === Number(fields.level_id))
    const period = periodOf(fields.period_unit)
    // Not every card is sold for every period. Card 101 has prices for a week and a month only, so
    // a request for a year finds no price and is refused like an unknown card.
    const price = card && period && card.prices[period]
    if (!card || !period || !price) throw new Refusal('该客户卡已下架')
    const purpose = { pay_money: formatCents(price), pay_body: `开通${card.level_name}` }
    // The callback keeps the customer, card and period checked above, so later steps need not read
    // the request again.
    return ok({ out_trade_no: shop.payments.open(purpose, () => openCard(shop, customer, card, period)) })
  }),
]
