/*
 * Checks which lines come out for a medicine, in what order and with which partner. A record as
 * sent goes through `readAs` with `noMedicine` first, so the cases also cover values that arrive
 * as text, such as a mark of '0' or attributes in JSON. The lines are then flattened to short
 * texts, which lets one table hold default lines, chosen lines, pairs and extra lines together.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { attributeLines, type LineChoice } from './attributeLines'
import { noMedicine } from './contract'

type Sent = Record<string, unknown>

/**
 * The stock of 0 stands beside a `goods_stock` of 8 to show that zero counts as given and isn't
 * passed over. The spaces around the validity must be trimmed away.
 */
const western: Sent = {
  is_medicinal: '0',
  stock: 0,
  goods_stock: 8,
  unit: '盒',
  goods_attr: '{"attr_specs":"10mg*24片","attr_validity":" 2027-10 ","attr_factory":"某药厂"}',
  total_order_count: 7,
  total_order_money: '12.5',
  goods_erp_spid: 'SP1',
  tax_rate: '13%',
}
/**
 * `is_medicinal` says 0 and `is_chinese_medicine` says 1, so the case passes only if the later
 * mark wins. `stock_name` likewise goes before the number 5.
 */
const chinese: Sent = {
  is_medicinal: 0,
  is_chinese_medicine: 1,
  stock_name: '充足',
  stock: 5,
  attr: {
    attr_specs: '统货',
    attr_place: '甘肃',
    attr_goods_attr: '选装',
    attr_production_date: '2026-03-05',
    attr_factory: '某饮片厂',
  },
}
/**
 * `choice` is spread last, so a case can replace the direction 'back' with 'front' or 'middle'.
 */
const custom = (choice: LineChoice): LineChoice => ({ type: 'custom', expandDirection: 'back', ...choice })
const plain: LineChoice = { type: 'default', expandDirection: 'back' }

/** Each line as "label：value", with its partner after a bar. */
const texts = (sent: Sent | undefined, choice: LineChoice) =>
  attributeLines(sent && readAs(sent, noMedicine), choice).map(({ label, value, partner }) =>
    [`${label}：${value}`, ...(partner ? [`${partner.label}：${partner.value}`] : [])].join('|'),
  )

// A row holds a name, the record as sent, the choice and the expected texts. In the case with 数量
// behind 库存, the lines start as 库存, 单位, 数量, and the move gives 库存, 数量, 单位; the extra line stays
// although it is empty, while empty attributes drop out.
test.each<[string, Sent | undefined, LineChoice, string[]]>([
  ['no record', undefined, plain, []],
  [
    'a Western medicine',
    western,
    plain,
    ['规格：10mg*24片', '库存：0', '单位：盒', '效期：2027-10', '厂家：某药厂'],
  ],
  [
    'the mark for Chinese medicines wins',
    chinese,
    plain,
    ['规格：统货', '库存：充足', '产地：甘肃', '商品规格：选装', '生产日期：2026-03-05', '厂家：某饮片厂'],
  ],
  [
    'an empty record gives way to the next',
    { ...western, goods_attr: undefined, attr: {}, goods_attr_format: { attr_specs: '10g*20袋' } },
    custom({ wesArr: ['规格'] }),
    ['规格：10g*20袋'],
  ],
  [
    'so does one with only the national code',
    { ...western, goods_attr: { attr_country_code: 'X1' }, goods_attr_format: { attr_specs: '10g*20袋' } },
    custom({ wesArr: ['规格'] }),
    ['规格：10g*20袋'],
  ],
  [
    'an order line, whose goods have the mark',
    { ...western, is_medicinal: undefined, goods: { is_medicinal: 1 } },
    plain,
    ['规格：10mg*24片', '库存：0', '单位：盒', '厂家：某药厂'],
  ],
  ['neither kind', { ...western, is_medicinal: 2 }, plain, []],
  [
    'chosen lines in the order chosen, without empty ones',
    { ...western, goods_attr: { attr_factory: '某药厂', attr_validity: ' ' } },
    custom({ wesArr: ['厂家', '库存', '效期'], notShowTitle: ['厂家'] }),
    ['：某药厂', '库存：0'],
  ],
  [
    'two attributes on one line',
    western,
    custom({ wesArr: ['库存', '单位'], rowArr: [{ main: '库存', next: '单位' }] }),
    ['库存：0|单位：盒'],
  ],
  [
    'a line whose partner was left out',
    western,
    custom({ wesArr: ['库存'], notShowArr: ['单位'], rowArr: [{ main: '库存', next: '单位' }] }),
    ['库存：0'],
  ],
  [
    'an extra line moved behind another, even when empty',
    western,
    custom({ wesArr: ['库存', '单位'], expandArr: ['数量'], expandEdit: [{ main: '库存', next: '数量' }] }),
    ['库存：0', '数量：', '单位：盒'],
  ],
  [
    'an extra line behind one that isn’t shown',
    western,
    custom({ wesArr: ['单位'], expandArr: ['数量'], expandEdit: [{ main: '库存', next: '数量' }] }),
    ['单位：盒', '数量：'],
  ],
  [
    'extra lines in front',
    western,
    custom({ wesArr: ['单位'], expandArr: ['销售额'], expandDirection: 'front' }),
    ['销售额：￥12.50', '单位：盒'],
  ],
  [
    'extra lines behind the others',
    western,
    custom({ wesArr: ['单位'], expandArr: ['ERPID', '税率', '销售量'] }),
    ['单位：盒', 'ERPID：SP1', '税率：13%', '销售量：7'],
  ],
  [
    'goods that nobody has bought show no zeros',
    { ...western, total_order_count: 0, total_order_money: 0 },
    custom({ wesArr: ['单位'], expandArr: ['销售量', '销售额'] }),
    ['单位：盒', '销售量：', '销售额：'],
  ],
  [
    'extra lines without a place',
    western,
    custom({ wesArr: ['单位'], expandArr: ['销售额'], expandDirection: 'middle' }),
    ['单位：盒'],
  ],
])('%s', (_, info, choice, expected) => {
  expect(texts(info, choice)).toEqual(expected)
})
