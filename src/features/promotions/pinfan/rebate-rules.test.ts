/*
 * Mounts the rules of a group rebate and compares their whole text, with a reward and without one.
 * Of 5 people 2 win, so the text must count 3 refunds.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { pinfanDetail } from './contract'
import RebateRules from './rebate-rules.vue'

const group = { pintuan_num: 5, chengtuan_num: 2 }

test.each([
  [
    'with points for the others',
    { reward_type: 4, reward_type_num: '50' },
    '拼中得商品，未拼中返50积分 拼团返利玩法 参与拼团5人拼团 2人拼中发货3人未中退款 未拼中获得奖励返50积分',
  ],
  [
    'with a refund alone',
    {},
    '拼中得商品，未拼中 拼团返利玩法 参与拼团5人拼团 2人拼中发货3人未中退款 未拼中获得奖励',
  ],
])('a group rebate %s says who gets what', (_, reward, text) => {
  const sent = readAs({ goods_sku_detail: { ...group, ...reward } }, pinfanDetail.data)
  const page = mount(RebateRules, { goods: sent?.goods_sku_detail })
  // Spaces are dropped on both sides, so the expected text can be spaced for reading.
  expect(page.textContent.replace(/[\s\u200b]/g, '')).toBe(text.replaceAll(' ', ''))
})
