/*
 * Mounts the bar of a flash sale and checks its text, its element and what a tap leads to. The
 * cases differ in the state of the sale and in `sale_control`, which says what the logged-in
 * customer may see and buy.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { openPopups } from '@tests/openPopups'
import { noGoods } from '../contract'
import SeckillBar from './SeckillBar.vue'

const sale = { price: '100.00', seckill_price: '89.00', promotion_label: 'seckill' }
const all = { view_price: 1, is_member_by: 1 }

// Only the running sale gives a BUTTON; before it the bar is a DIV. A reason not to buy replaces
// both prices and turns the button grey, though a tap on it still has an effect.
test.each([
  ['can be bought while it runs', '抢购中', all, '秒杀￥89.00￥100.00原价抢', 'BUTTON'],
  ['can’t be bought before', '即将开始', all, '秒杀￥89.00￥100.00原价即将开始', 'DIV'],
  [
    'hides both prices from some',
    '抢购中',
    { not_buy_msg: '资质审核中' },
    '秒杀￥资质审核中抢',
    'BUTTON grey',
  ],
])('a flash sale %s', (_, state, sale_control, text, kind) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const page = mount(SeckillBar, { goods: readAs({ ...sale, sale_control }, noGoods), state })
  expect(page.textContent.replace(/\s/g, '')).toBe(text)
  const bar = page.querySelector('.seckill-bar')
  expect(bar?.tagName + (bar?.matches('.seckill-bar--grey') ? ' grey' : '')).toBe(kind)
})

test.each([
  ['may buy can put the goods into the cart', all, 'popup'],
  ['may not buy reads why', { view_price: 1, not_buy_msg: '资质审核中' }, '资质审核中'],
])('after a tap on a flash sale, a customer who %s', async (_, sale_control, result) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  // The notice is shared between tests, so an old title could pass for the answer to this tap.
  notice.title = ''
  const page = mount(SeckillBar, { goods: readAs({ ...sale, sale_control }, noGoods), state: '抢购中' })
  page.querySelector('button')?.click()
  await expect.poll(() => (openPopups().length ? 'popup' : notice.title), { timeout: 20_000 }).toBe(result)
})
