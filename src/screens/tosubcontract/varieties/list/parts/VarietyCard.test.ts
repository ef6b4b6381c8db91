/*
 * Mounts the goods card with goods read through the same contract as an answer of the shop, and
 * checks what a salesman can see and tap on it. Each case lays its own fields over goods that can
 * simply be added, so it names only what differs. The first three tests look at the mounted card
 * alone; the last one opens it as a whole screen, to follow a tap up to the request.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { agentGoods } from '@/features/staff/agentContract'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import VarietyCard from './VarietyCard.vue'

const sizes = [{ spec_name: '规格', value: [{ spec_value_name: '10g' }] }]
/**
 * With these four values the card offers “增加”. The cases below flip them one at a time.
 */
const open = { is_commodity: 0, is_sale_control: 1, is_in_business_scope: 1, is_virtual: 0 }

/**
 * The given fields come last and so replace those of `open`. If the contract reads no goods from
 * them, the test stops here instead of mounting a card without goods.
 */
const goodsWith = (fields: object) =>
  readAs({ list: [{ goods_name: '枸杞子', ...open, ...fields }] }, agentGoods.data)?.list[0] ??
  expect.fail('no goods')

/** Shows goods with `num` of them in the cart. */
const show = (fields: object, num = 0) => mount(VarietyCard, { goods: goodsWith(fields), num })

test.each([
  ['be added', {}, 0, ['增加']],
  ['be added and taken out again', {}, 3, ['减少', '增加']],
  ['only be taken out, as the customer may not buy them', { is_sale_control: 0 }, 3, ['减少']],
  ['only be taken out, as the customer’s licences exclude them', { is_in_business_scope: 0 }, 3, ['减少']],
  ['only be taken out, as they are sold with others', { is_commodity: 1 }, 3, ['减少']],
  ['be chosen by size', { goods_spec_format: sizes }, 0, ['选规格']],
  ['be added, as they have no sizes', { goods_spec_format: [] }, 0, ['增加']],
  ['not be ordered here, as nothing is delivered', { is_virtual: 1 }, 0, []],
])('goods on a salesman’s list can %s', (_, fields, num, names) => {
  renewToken('abc')
  const buttons = [...show(fields, num).querySelectorAll<HTMLElement>('[aria-label]')]
  // Compares the whole list in its order, so an extra button fails as well, and an empty list
  // means that nothing on the card has a label.
  expect(buttons.map(({ ariaLabel }) => ariaLabel)).toEqual(names.map((name) => `${name}：枸杞子`))
})

test.each([
  ['89.00', 1],
  ['110.00', 0],
  ['0.00', 0],
])('beside the usual price of 100.00, a customer’s own price of %s has %i marks', (member_price, marks) => {
  const page = show({ price: '100.00', member_price })
  // 0.00 is below 100.00 too, but gets no mark: a zero is no price of the customer's own.
  expect(page.querySelectorAll('[alt="会员价"]')).toHaveLength(marks)
})

test('a salesman reads the stock, the maker and the size of goods', () => {
  const facts = { goods_qty: 30, attr: { attr_factory: '岚川制药', attr_specs: '24片' } }
  // Without white space, the three facts have to follow each other directly, however the template
  // breaks its lines.
  const text = show(facts).textContent.replace(/\s+/g, '')
  expect(text).toContain('库存：30岚川制药规格：24片')
})

test('a salesman who taps “选规格” chooses among the sizes of these goods', async () => {
  const goods = goodsWith({ sku_id: 7, goods_id: 3, goods_spec_format: sizes })
  const { tap, sentTo } = openScreen(
    () => h(VarietyCard, { goods, num: 0 }),
    '/tosubcontract/varieties/list/list',
    {},
  )
  await tap('选规格：枸杞子')
  // Exactly one request may go out. The number 7 has become text, as fields travel in a form.
  await expect.poll(() => sentTo('getInfoForCategory')).toMatchObject([{ sku_id: '7' }])
})
