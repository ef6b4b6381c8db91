import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import RelatedGoods from './RelatedGoods.vue'

test.each([
  [['红枣', '枸杞子'], ['红枣 枸杞子']],
  [
    ['红枣', '枸杞子', '菊花'],
    ['红枣 枸杞子', '菊花'],
  ],
])('all related goods show: %j', (names, lines) => {
  const list = names.map((goods_name, index) => readAs({ sku_id: index + 1, goods_name }, noGoods))
  const page = mount(RelatedGoods, { list })
  const shown = [...page.querySelectorAll('.related-goods')].map((line) =>
    [...line.querySelectorAll('.related-goods__name')].map(({ textContent }) => textContent).join(' '),
  )
  expect(shown).toEqual(lines)
})
