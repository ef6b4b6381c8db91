/*
 * Opens four screens whose main list loads while one additional request is refused, and checks
 * that the goods are shown and no loading cover stays behind. The refused path differs per table
 * entry, while the rows are offered under both paths a list may come from.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import BlindBoxes from '../otherpages/blindBox/list/list.vue'
import BoxPrizes from '../otherpages/blindBox/my_prize/my_prize.vue'
import Bargains from './bargain/list/list.vue'
import PointMall from './point/list/list.vue'

const refusal = { code: -1, message: '活动太火爆' }
const name = '枸杞子'

test.each([
  ['the running bargains', Bargains, 'goods/bargainingList', { goods_name: name }],
  ['the categories of blind boxes', BlindBoxes, 'goods/categoryList', { blindbox_name: name }],
  ['the number of opened boxes', BoxPrizes, 'Blindbox/blindboxInfo', { sku_name: name }],
  ['the customer’s points', PointMall, 'memberaccount/info', { name }],
])('if the shop refuses %s, the rest of the screen can still be used', async (_, screen, refused, row) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, text, shows } = openScreen(screen, '/promotionpages/partly/list', {
    [refused]: refusal,
    'goods/page': { list: [row] },
    'Blindbox/box': { list: [row] },
  })
  await shows(name)
  // Goods can be in the text while a cover still lies over them, so the covers have to go first.
  // The name is then checked again, since the end of loading must not take the rows away.
  await expect.poll(() => page.querySelectorAll('.loading-cover').length).toBe(0)
  expect(text()).toContain(name)
})
