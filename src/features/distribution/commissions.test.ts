/*
 * Builds orders with `orderOf` and checks which commissions a distributor sees on a line, and what
 * each level earns with the whole order. The ids are read as they were sent, as numbers or as
 * text, and match only if their types agree too.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { fenxiaoMapTotalMoney, fenxiaoRender } from './commissions'
import { fenxiaoOrderPage } from './orderContract'

type Id = number | string

/** An order as the shop sends it. Its first line brings 1.10, 0.50 and 0.20, the second one twice as much. */
function orderOf(fenxiao_id: Id, ...lines: [Id, Id, Id][]) {
  const order_list = lines.map(([one_fenxiao_id, two_fenxiao_id, three_fenxiao_id], index) => ({
    one_fenxiao_id,
    one_fenxiao_name: '康宁',
    one_commission: (1.1 * (index + 1)).toFixed(2),
    two_fenxiao_id,
    two_fenxiao_name: '济仁',
    two_commission: (0.5 * (index + 1)).toFixed(2),
    three_fenxiao_id,
    three_fenxiao_name: '惠民',
    three_commission: (0.2 * (index + 1)).toFixed(2),
  }))
  const [order] = readAs({ list: [{ fenxiao_id, order_list }] }, fenxiaoOrderPage.data)?.list ?? []
  if (!order) throw new Error('The order was not read')
  return order
}

const all = ['一级 康宁 1.10', '二级 济仁 0.50', '三级 惠民 0.20']

// For 503 with the ids 501, 0 and 503, the match is at index 2, so three rows are taken and the
// one with id 0 is dropped. For 504 there is no match: the index -1 plus 1 is 0, and the fallback
// takes all rows.
test.each<[string, Id, [Id, Id, Id], string[]]>([
  ['the second of three', 502, [501, 502, 503], ['一级 康宁 1.10', '二级 济仁 0.50']],
  ['the third, without a second', 503, [501, 0, 503], ['一级 康宁 1.10', '三级 惠民 0.20']],
  ['the third, without a second, as text', '503', ['501', '0', '503'], ['一级 康宁 1.10', '三级 惠民 0.20']],
  ['the last, for anybody else', 504, [501, 502, 503], all],
  ['the last, for an id of a different type', '501', [501, 502, 503], all],
])('commission is shown up to %s', (_, fenxiao_id, ids, expected) => {
  const order = orderOf(fenxiao_id, ids)
  const rows = order.order_list.flatMap((line) => fenxiaoRender(line, order))
  const shown = rows.map(({ level_name, fenxiao_name, money }) => `${level_name} ${fenxiao_name} ${money}`)
  expect(shown).toEqual(expected)
})

test('the commissions of all lines of an order are added up for each level', () => {
  // The first line brings 1.10 and 0.20, the second 2.20, 1.00 and 0.40, which makes 3.30, 0.60
  // and 1.00. The second level comes last because totals keep the order in which levels first
  // appear, and the first line has none.
  const order = orderOf(503, [501, 0, 503], [501, 502, 503])
  expect(fenxiaoMapTotalMoney(order)).toEqual([
    { level_name: '一级', total: 3.3 },
    { level_name: '三级', total: 0.6 },
    { level_name: '二级', total: 1 },
  ])
})
