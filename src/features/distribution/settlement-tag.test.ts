/*
 * Mounts the tag with each mix of the two flags and checks its words and colour; a refund outranks
 * settlement.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import SettlementTag from './settlement-tag.vue'

test.each([
  [{ is_refund: 0, is_settlement: 0 }, '待结算', 'orange'],
  [{ is_refund: 0, is_settlement: 1 }, '已结算', 'green'],
  [{ is_refund: 1, is_settlement: 1 }, '已退款', undefined],
  [{ is_refund: 1, is_settlement: 0 }, '已退款', undefined],
])('an order with %o has commission that is %s', (order, text, tone) => {
  const tag = mount(SettlementTag, { order }).querySelector('.status-tag')
  // The lookahead skips `tag--filled`, so the match is the colour; undefined means no such class.
  expect([tag?.textContent.trim(), /(?:tag--)(?!filled)(\w+)/.exec(tag?.className ?? '')?.[1]]).toEqual([
    text,
    tone,
  ])
})
