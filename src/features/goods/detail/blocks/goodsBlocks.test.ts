/*
 * Checks four smaller blocks of a goods screen by the text they show. Three are mounted directly
 * with props; the evaluations need answers from the shop, so they are opened as a screen with
 * prepared replies.
 */
import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { noGoodsRecord } from '../../detailContract'
import AttributeRow from './attribute-row.vue'
import GoodsEvaluations from './goods-evaluations.vue'
import GoodsName from './goods-name.vue'
import GoodsServices from './goods-services.vue'

/**
 * A missing element gives undefined rather than an empty text, so a test can expect that a block
 * isn't rendered.
 */
const textOf = (part?: Element | null) => part?.textContent.replace(/\s/g, '')

// A number sold of 0 is shown, but undefined leaves the count out. Virtual goods say nothing about
// delivery, even with `is_free_shipping` set. With neither fact left, the whole element is absent.
test.each([
  ['nobody has bought yet', { unit: '盒', is_free_shipping: 1 }, 0, '快递包邮销量0盒'],
  ['the customer pays the delivery of', { unit: '盒' }, 12, '快递买家承担销量12盒'],
  ['aren’t delivered', { unit: '份', is_virtual: 1, is_free_shipping: 1 }, 3, '销量3份'],
  ['aren’t delivered or counted', { is_virtual: 1 }, undefined, undefined],
])('below the name of goods that %s is what the customer has to know', (_, fields, sold, text) => {
  const page = mount(GoodsName, { goods: readAs(fields, noGoodsRecord), name: '枸杞子', sold })
  expect(textOf(page.querySelector('.goods-name__facts'))).toBe(text)
})

test('a goods screen has room for three promises and two attributes, and a tap shows all of them', async () => {
  // There is one more promise than the row has room for. The single description must appear in the
  // dialog but not in the row.
  const services = ['正品保障', '随货附检验报告', '破损包赔', '七天内可退'].map((service_name) => ({
    service_name,
    desc: service_name === '破损包赔' ? '签收当日联系客服' : '',
  }))
  // With empty values, the attributes read as the `unknown` text in both places.
  const attributes = ['规格', '产地', '贮藏'].map((attr_name, attr_id) => ({
    attr_id,
    attr_name,
    attr_value_name: '',
  }))
  for (const [part, props, row, all] of [
    [
      GoodsServices,
      { services },
      '服务正品保障随货附检验报告破损包赔',
      '正品保障随货附检验报告破损包赔签收当日联系客服七天内可退',
    ],
    [AttributeRow, { attributes, unknown: '暂无' }, '属性规格:暂无产地:暂无', '规格暂无产地暂无贮藏暂无'],
  ] as const) {
    const page = mount(part, props)
    expect(textOf(page)).toBe(row)
    page.querySelector('button')?.click()
    await nextTick()
    // The row was compared exactly, but the dialog may hold further text around the list.
    expect(textOf(page.querySelector('[role=dialog]'))).toContain(all)
  }
})

test('the button for all evaluations is there even if the first ones only have stars', async () => {
  const evaluations = { render: () => h(GoodsEvaluations, { goodsId: 7, count: 3 }) }
  // The one evaluation has no text, so there is nothing to quote, but the button with the count
  // must still appear.
  const { shows } = openScreen(evaluations, '/pages/goods/detail/detail?sku_id=7', {
    'goodsevaluate/config': { evaluate_show: 1 },
    'goodsevaluate/firstinfo': [{ content: '' }],
  })
  await shows('评价(3) 查看全部')
})
