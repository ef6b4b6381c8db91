/*
 * Mounts DiyWholeSale on a faked list of goods and checks the quantities on its cards, where its
 * taps lead and how many goods it asks for. The login and the open screens are shared beyond a
 * single test, so the test that changes them puts both back.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { formatAddress, parseAddress, relaunch, topScreen } from '@/platform/screens'
import { beginLogin, endLogin } from '@/services/session'
import DiyWholeSale from './diy-whole-sale.vue'

const goods = { goods_name: '口罩', min_num: 10, sale_num: 641 }

// Only the row uses the unit of the goods: the first item reads 10盒起批 there, but 10件起批 on pages.
// The second item has no unit and gets 件 in both.
test.each([
  ['a row', 1, ['10盒起批 已售641盒', '10件起批 已售641件']],
  ['pages', 2, ['10件起批 已售641件', '10件起批 已售641件']],
])(
  'goods at wholesale prices in %s have the quantities that count, with their unit',
  async (_, changeType, texts) => {
    const list = [
      { ...goods, sku_id: 1, unit: '盒' },
      { ...goods, sku_id: 2 },
    ]
    vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list } })))
    const page = mount(DiyWholeSale, { value: readAs({ style: 1, changeType }, blockSettings.Wholesale) })
    // Counts are joined card by card, so a quantity on the wrong card fails too.
    const counts = () =>
      [...page.querySelectorAll('.promotion-card')].map((card) =>
        [...card.querySelectorAll('.promotion-card__count')].map(({ textContent }) => textContent).join(' '),
      )
    await expect.poll(counts).toEqual(texts)
  },
)

test.each([
  [1, '.promotion-card'],
  [2, '.offer-card__name'],
])(
  'in style %i, a customer who has just logged in can open the only goods, and the whole list',
  async (style, card) => {
    // The block is loaded for a visitor and stays mounted through the login below. Its taps must
    // therefore go by the login at the time of the tap, not by the one at loading.
    endLogin()
    onTestFinished(() => {
      endLogin()
      relaunch(parseAddress('/'))
    })
    const list = [{ ...goods, sku_id: 7 }]
    vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list } })))
    const page = mount(DiyWholeSale, { value: readAs({ style, changeType: 1 }, blockSettings.Wholesale) })
    // The goods must be on the page before the login, or the block might load them for a customer
    // already.
    await expect.poll(() => page.querySelector(card)).not.toBeNull()
    beginLogin('a customer')
    const places = [card, '.block-frame__more'].map((control) => {
      // The first tap leaves the goods' own screen on top, so each tap starts again from the index
      // page.
      relaunch(parseAddress('/pages/index/index/index'))
      page.querySelector<HTMLElement>(control)?.click()
      return formatAddress(topScreen.value)
    })
    expect(places).toEqual([
      '/pages/goods/detail/detail?sku_id=7',
      '/promotionpages/wholesale/list/list?site_id=0',
    ])
  },
)

test('a block of wholesale goods asks for as many as the staff want', async () => {
  const value = readAs({ goodsCount: 4 }, blockSettings.Wholesale)
  const { sentTo } = openScreen(() => h(DiyWholeSale, { value }), '/otherpages/diy/diy/diy?name=a', {})
  // The goodsCount of 4 becomes the page size, which is compared as the text that was sent.
  await expect.poll(() => sentTo('goods/page')[0]).toMatchObject({ page_size: '4' })
})
