/*
 * Checks the goods that a member can buy to become a distributor: how many show at first, which
 * price they have, and how the list unfolds. Each test opens the same screen with its own goods,
 * and the patterns end in $ so that nothing may follow what is expected.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import FenxiaoConditions from './FenxiaoConditions.vue'

const open = (goods_list: object[]) =>
  openScreen(FenxiaoConditions, '/otherpages/fenxiao/apply/apply', {
    'config/fenxiao': { fenxiao_condition: 4, goods_list },
  })

test.each([
  [3, '红枣'],
  [4, '红枣 展开更多'],
])('of %i goods that a member can buy, three show at first', async (count, end) => {
  const names = ['枸杞子', '菊花', '红枣', '黄芪'].slice(0, count)
  const { text } = open(names.map((goods_name, sku_id) => ({ sku_id, goods_name })))
  // The space in the table is for reading only and is taken out before matching. With four goods,
  // 展开更多 has to follow 红枣 directly, so 黄芪 can't be showing.
  await expect.poll(text).toMatch(new RegExp(`枸杞子菊花${end.replace(' ', '')}$`))
})

test.each([
  [{ price: '9.00', market_price: '12.00' }, '枸杞子￥12.00'],
  [{ price: '9.00', market_price: '0.00' }, '枸杞子￥9.00'],
  [{ price: '9.00', market_price: '' }, '枸杞子￥9.00'],
])('goods with %o show one price', async (prices, shown) => {
  const { text } = open([{ goods_name: '枸杞子', ...prices }])
  await expect.poll(text).toMatch(new RegExp(`${shown}$`))
})

test('a member can look at all goods, and fold them up again', async () => {
  const { page, tap } = open(
    ['枸杞子', '菊花', '红枣', '黄芪'].map((goods_name, sku_id) => ({ sku_id, goods_name })),
  )
  // The third round proves that folding up leaves the list able to unfold again.
  for (const [name, count] of [
    ['展开更多', 4],
    ['收起', 3],
    ['展开更多', 4],
  ] as const) {
    await tap(name)
    expect(page.querySelectorAll('li')).toHaveLength(count)
  }
})
