/*
 * Opens a customer's prizes on canned replies and checks what each state of a prize offers: a way
 * to send it, a way to follow it, or no button. The same endpoint serves the customer's own prizes
 * and those of other participants, told apart by diff in the request.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import MyPrize from './my_prize.vue'

/**
 * Hour, minute and second have one digit each, so the expected 09:07:02 also proves the padding
 * with zeros.
 */
const create_time = new Date('2026-03-05T09:07:02').getTime() / 1000
const prize = {
  blindbox_goods_id: 8,
  out_trade_no: 'T9',
  sku_name: '红枣姜茶',
  sku_image: 'tea.png',
  create_time,
}
const address = '/otherpages/blindBox/my_prize/my_prize?blindbox_id=1'

test.each([
  ['can be sent', { is_dispatch: 0 }, '发货', 'fillAddress/fillAddress?blindbox_goods_id=8&out_trade_no=T9'],
  ['was sent', { is_dispatch: 1, order_id: 7 }, '查看状态', '/pages/order/list/list?order_id=7'],
])('a prize that %s shows its picture, and leads on', async (_, fields, way, link) => {
  const { page, shows, tap } = openScreen(MyPrize, address, {
    'Blindbox/blindboxInfo': { blindbox_name: '养生惊喜盲盒', blindbox_status: 2, buy_num: 3 },
    'Blindbox/box': { count: 1, page_count: 1, list: [{ ...prize, ...fields }] },
  })
  await shows('养生惊喜盲盒 已结束')
  await shows(`红枣姜茶 2026-03-05 09:07:02 ${way}`)
  expect(page.querySelector('li img')?.getAttribute('src')).toMatch(/\/tea\.png$/)
  await tap(way)
  // The first row gives just the end of the address, so this looks for a part of it instead of
  // comparing the whole.
  await expect.poll(() => formatAddress(topScreen.value)).toContain(link)
})

test('a customer who has no prizes yet can see who has', async () => {
  const others = [{ ...prize, nickname: '济仁诊所' }]
  // Replies with rows for diff '2' alone, so the customer's own list stays empty until the tab is
  // changed.
  const { shows, tap, text } = openScreen(MyPrize, address, {
    'Blindbox/box': ({ diff }) => ({ count: 1, page_count: 1, list: diff === '2' ? others : [] }),
  })
  await shows('暂无奖品~')
  await tap('参与人')
  await shows('济仁诊所 2026-03-05 09:07:02 获得红枣姜茶')
  expect(text()).not.toContain('发货')
})

test('a customer who comes back from sending a prize can follow it', async () => {
  const other = { ...prize, blindbox_goods_id: 9, sku_name: '菊花茶', is_dispatch: -1 }
  const answers = {
    'Blindbox/box': { count: 2, page_count: 1, list: [{ ...prize, is_dispatch: 0 }, other] },
  }
  const { page, shows, comeBack } = openScreen(MyPrize, address, answers)
  await shows('红枣姜茶 2026-03-05 09:07:02 发货')
  // Replaces the list in the object that the screen's replies come from; coming back then has to
  // ask again to show the new state.
  answers['Blindbox/box'].list = [{ ...prize, is_dispatch: 1 }, other]
  comeBack()
  await shows('红枣姜茶 2026-03-05 09:07:02 查看状态')
  // A prize that needs no delivery has no button.
  expect(page.querySelectorAll('li')[1]?.textContent).toBe('菊花茶2026-03-05 09:07:02')
})
