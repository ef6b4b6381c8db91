/*
 * Checks the goods a member has viewed: ticking and deleting them, the unit of the sold number,
 * the price badges, and what is shown for another member. Ticking needs 管理 to be tapped first, as
 * the tests do. Deleting is followed by a fresh load, so the tests change the answer before they
 * delete.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Footprint from './footprint.vue'

test('the button that deletes goods looks ready while some are ticked, and “all” follows the last tick', async () => {
  const list = [1, 2].map((id) => ({ id, sku_id: id, goods_name: `药品${id}`, browse_time: 1_700_000_000 }))
  const { page, tap, control } = openScreen(Footprint, '/otherpages/member/footprint/footprint', {
    'goodsbrowse/page': { list },
  })
  await tap('管理')
  // The boxes come in page order: the two goods, then 全选.
  const states = async () => {
    const boxes = page.querySelectorAll<HTMLInputElement>('[type=checkbox]')
    return [
      [...boxes].map(({ checked }) => checked),
      (await control('删除')).matches('.footprints__remove--idle') ? 'idle' : 'ready',
    ]
  }
  // Each row starts from the ticks that the row before has left. Ticking the second goods
  // completes the set, so 全选 gets ticked by itself; from then on, tapping it clears all. Unticking
  // one goods takes the tick from 全选 too, but the button stays ready until the last tick is gone.
  for (const [name, boxes, button] of [
    ['药品1', [true, false, false], 'ready'],
    ['药品2', [true, true, true], 'ready'],
    ['全选', [false, false, false], 'idle'],
    ['全选', [true, true, true], 'ready'],
    ['药品1', [false, true, false], 'ready'],
    ['药品2', [false, false, false], 'idle'],
  ] as const) {
    await tap(name)
    await expect.poll(states).toEqual([boxes, button])
  }
})

test('the number of sold goods has their unit', async () => {
  const goods = (id: number, unit?: string) => ({
    id,
    sku_id: id,
    goods_name: `药品${id}`,
    sale_num: 5,
    unit,
  })
  const { page } = openScreen(Footprint, '/otherpages/member/footprint/footprint', {
    'goodsbrowse/page': { list: [goods(1, '盒'), goods(2, ''), goods(3)] },
  })
  const sold = () => [...page.querySelectorAll('.footprints__sold')].map(({ textContent }) => textContent)
  // An empty unit and a missing one both become 件.
  await expect.poll(sold).toEqual(['已售5盒', '已售5件', '已售5件'])
})

test('all ticked goods are deleted at once, and of those that are left none is ticked', async () => {
  // The same goods can be viewed on several days.
  const goods = (id: number) => ({ id, sku_id: 70, goods_name: `药品${id}` })
  // Kept in a variable so that the list can be replaced once the screen has loaded it.
  const answers = { 'goodsbrowse/page': { list: [1, 2, 3].map(goods) }, 'goodsbrowse/delete': { code: 0 } }
  const { page, tap, sentTo } = openScreen(Footprint, '/otherpages/member/footprint/footprint', answers)
  for (const name of ['管理', '药品1', '药品3']) await tap(name)
  // Changed before the deletion, so that the load after it brings only the goods that are left.
  answers['goodsbrowse/page'].list = [goods(2)]
  await tap('删除')
  const boxes = () => [...page.querySelectorAll<HTMLInputElement>('[type=checkbox]')]
  // Two boxes remain, 药品2 and 全选. A tick kept from before would show here.
  await expect.poll(() => boxes().map(({ checked }) => checked)).toEqual([false, false])
  // A single request carries both ids, joined by a comma. They are the ids of the views; the
  // sku_id is 70 for all three and couldn't tell them apart.
  expect(sentTo('goodsbrowse/delete').map(({ id }) => id)).toEqual(['1,3'])
})

test('a price for members or a reduced one has its own badge', async () => {
  const goods = (id: number, fields: object) => ({
    id,
    sku_id: id,
    goods_name: `药品${id}`,
    discount_price: '10.00',
    ...fields,
  })
  const { page } = openScreen(Footprint, '/otherpages/member/footprint/footprint', {
    'goodsbrowse/page': {
      list: [goods(1, { member_price: '9.00' }), goods(2, { promotion_type: 1 }), goods(3, {})].map(
        (each) => ({
          ...each,
          sale_control: { view_price: 1, is_member_by: 1 },
        }),
      ),
    },
  })
  // Goods may be drawn as either of two elements, so both are looked for.
  const prices = () =>
    [...page.querySelectorAll('article, .remembered-goods')].map((card) => {
      // Without a badge, the text and the picture are both undefined, as the third row expects.
      const badge = card.querySelector<HTMLImageElement>('.footprints__badge')
      return [card.querySelector('strong')?.textContent, badge?.alt, badge?.src.split('/').at(-1)]
    })
  // The member price of 9.00 is below 10.00, so it replaces it; the promotion only adds a badge
  // and leaves the price as it is.
  await expect.poll(prices).toEqual([
    ['￥9.00', '会员价', 'VIP.png'],
    ['￥10.00', '折扣', 'discount.png'],
    ['￥10.00', undefined, undefined],
  ])
})

test.each([
  ['', '我的足迹', true],
  ['?member_id=23', '他的足迹', false],
])('goods that were viewed can only be deleted by the member: %s', async (query, title, isOwn) => {
  const { shows, text } = openScreen(Footprint, `/otherpages/member/footprint/footprint${query}`, {
    'goodsbrowse/page': { list: [{ id: 1, sku_id: 1, goods_name: '药品1' }] },
  })
  await shows('药品1')
  // Checked after the goods are shown, since a missing button would prove nothing on a screen that
  // is still empty.
  expect(text().includes('管理')).toBe(isOwn)
  expect(topScreen.value.title).toBe(title)
})
