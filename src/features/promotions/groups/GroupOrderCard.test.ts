/*
 * Mounts the card of one group order in six variants and checks its texts, its footer and the
 * screens that its buttons open. Each row of the table names only the fields that differ from a
 * shared order. Taps are judged by the address of the top screen, so the orders' own screen is
 * pushed before the card is mounted.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { formatAddress, push, topScreen } from '@/platform/screens'
import { pinfanKind } from '../pinfan/groupKind'
import { pintuanKind } from '../pintuan/groupKind'
import GroupOrderCard from './GroupOrderCard.vue'

/**
 * One of three places is taken, so the card has 3 − 1 = 2 left. `pay_time` is in seconds, but
 * `endsAt` is in milliseconds, here a day ahead.
 */
const order = {
  sku_name: '枸杞子 250g',
  sku_image: '',
  pintuan_num: 3,
  pintuan_count: 1,
  member_list: [1, 2, 3].map((member_id) => ({ member_id, member_img: '' })),
  id: 70005,
  pintuan_id: 4,
  order_id: 5,
  delivery_type: 'express',
  pay_time: new Date('2026-03-05T09:07:02').getTime() / 1000,
  order_money: '21.80',
  pintuan_status: 2,
  group_end_time: 0,
  endsAt: Date.now() + 86_400_000,
  reward_type: 2,
  m_related_id: 0,
  c_related_id: 0,
}
const detail = '/copyPage/order/detail/detail?order_id=5'

test.each([
  ['takes members', {}, '拼团中', '还剩2人', '邀请好友', '/promotionpages/pintuan/share/share?id=70005'],
  ['is out of time', { endsAt: 0 }, '拼团中', '拼团失败', undefined, ''],
  ['is complete', { pintuan_status: 3 }, '拼团成功', '', '查看订单详情', detail],
  ['has failed', { pintuan_status: 1 }, '拼团失败', '', undefined, ''],
  ['has failed to rebate', { kind: pinfanKind, pintuan_status: 1 }, '拼团失败', '', '查看订单详情', detail],
  [
    'had other winners',
    { kind: pinfanKind, pintuan_status: 1, amongComplete: true },
    '未抽中发货',
    '',
    '查看订单详情',
    detail,
  ],
])(
  'the card of an order whose group %s says so, and leads on',
  async (_, fields, state, left, name, link) => {
    // `kind` and `amongComplete` are props of the card, so they are split off before the rest is
    // merged into the order. The entries that are undefined let rows omit them, and the defaults
    // then apply.
    const {
      kind = pintuanKind,
      amongComplete = false,
      ...changed
    } = { kind: undefined, amongComplete: undefined, ...fields }
    push({ path: kind.ordersRoute, query: {} })
    const page = mount(GroupOrderCard, { kind, amongComplete, order: { ...order, ...changed } })
    for (const text of ['发起拼单 2026-03-05 09:07:02', '枸杞子 250g', '3人拼单¥21.80', state, left]) {
      expect(page.textContent).toContain(text)
    }
    const button = page.querySelector('footer')?.querySelector('button')
    // Without a button, both sides are undefined, so this also checks that there is none.
    expect(button?.textContent.trim()).toBe(name)
    expect(page.querySelectorAll('footer li')).toHaveLength(state === '拼团成功' ? 3 : 0)
    button?.click()
    if (button) await vi.waitUntil(() => formatAddress(topScreen.value) === link)
    // The first button of the card leads to the goods, in rows without a footer button too.
    page.querySelector('button')?.click()
    const goods = `${kind.detailRoute}?${kind.idName}=4`
    await vi.waitUntil(() => formatAddress(topScreen.value) === goods)
  },
)
