/*
 * Checks how blocks of goods work with the strips of tabs above them. A block belongs to the strip
 * whose `title` equals its `groupTitle`, and the chosen tab supplies the source with its category
 * or promotion. The parent calls `provideGoodsGroups` so that strip and block can share the
 * choice. Requests and texts together tell which block has asked again after a tap.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { noGlobal } from '../contract'
import { blockSettings } from '../settings'
import DiyGoodsList from './diy-goods-list.vue'
import DiyManyGoodsList from './diy-many-goods-list.vue'
import { provideGoodsGroups } from './goodsGroups'

/**
 * Each tab's name doubles as its category id, so the ids in the requests tell which tab was
 * chosen.
 */
const strips = [
  ['药品', '西药', '中成药'],
  ['器械', '口罩', '纱布'],
].map(([title, ...tabs]) => ({
  controller: 'ManyGoodsList',
  title,
  list: tabs.map((name) => ({ title: name, sources: 'category', categoryId: name })),
}))
const diyData = { global: noGlobal, value: strips }

/** Two strips of tabs, each with its block of goods. */
const Groups = {
  // `provideGoodsGroups` has to run in a component above both kinds of block, here once for both
  // strips.
  setup() {
    provideGoodsGroups()
    return () =>
      strips.map((strip) => [
        h(DiyManyGoodsList, { value: readAs(strip, blockSettings.ManyGoodsList) }),
        h(DiyGoodsList, { diyData, value: readAs({ groupTitle: strip.title }, blockSettings.GoodsList) }),
      ])
  },
}

test('each strip of tabs chooses the goods of its own block, which says if there are none', async () => {
  const goods = (goods_name: string) => ({ list: [{ sku_id: 1, goods_name }] })
  const answers: Record<string, object> = { pagecomponents: goods('枸杞子') }
  const { page, sentTo, tap } = openScreen(Groups, '/otherpages/diy/diy/diy?name=a', answers)
  const asked = () => sentTo('pagecomponents').map(({ category_id }) => category_id)
  const blocks = () =>
    [...page.querySelectorAll('.diy-goods-list')].map((block) =>
      block.querySelector('h2, h3, .diy-goods-list__empty')?.textContent.trim(),
    )
  // Nobody has tapped yet: each block starts with the first tab of its own strip.
  await expect.poll(blocks).toEqual(['枸杞子', '枸杞子'])
  expect(asked()).toEqual(['西药', '口罩'])
  // Both blocks share this answer. It changes before the tap, so only the block that asks again
  // can show it.
  answers.pagecomponents = { list: [] }
  await tap('纱布')
  await expect.poll(blocks).toEqual(['枸杞子', '该分组下暂无商品'])
  answers.pagecomponents = goods('菊花')
  await tap('中成药')
  await expect.poll(blocks).toEqual(['菊花', '该分组下暂无商品'])
  // This tab was loaded at the start, yet choosing it again sends a new request, so its block
  // shows the newest answer.
  await tap('口罩')
  await expect.poll(blocks).toEqual(['菊花', '菊花'])
  expect(asked().slice(2)).toEqual(['纱布', '中成药', '口罩'])
})

test('the chosen tab has the colours that the staff have given its title and its line', () => {
  const colours = { qxSelectColor: '#d8232a', selectColor: '#ffe7ba' }
  const value = readAs({ ...strips[0], ...colours }, blockSettings.ManyGoodsList)
  const tabs = mount(DiyManyGoodsList, { value }).querySelector<HTMLElement>('.goods-tabs')
  // `Object.values` keeps the order in which `colours` was written, so the title is compared with
  // `qxSelectColor` and the line with `selectColor`.
  expect(['title', 'desc'].map((part) => tabs?.style.getPropertyValue(`--goods-tabs-${part}`))).toEqual(
    Object.values(colours),
  )
})

test('a block only says that there are no goods once the shop has said so', async () => {
  let answer = (_goods: object) => {}
  // A promise runs its callback at once, so `answer` is the real `resolve` before the screen
  // opens.
  const goods = new Promise<object>((resolve) => (answer = resolve))
  const value = readAs({ style: 2 }, blockSettings.GoodsList)
  const { shows, text, sentTo } = openScreen(
    () => h(DiyGoodsList, { diyData, value }),
    '/otherpages/diy/diy/diy?name=a',
    { pagecomponents: goods },
  )
  // Without this wait the text could be empty merely because nothing had been asked yet.
  await expect.poll(() => sentTo('pagecomponents').length).toBe(1)
  expect(text()).toBe('')
  answer({ list: [] })
  await shows('该分组下暂无商品')
})

test('a tab can show the goods of a promotion', async () => {
  const tabs = [
    { title: '西药', sources: 'category', categoryId: '2' },
    { title: '特价', sources: 'activity', promotionType: 2 },
  ]
  const strip = { controller: 'ManyGoodsList', title: '本周选品', list: tabs }
  // The block's own number 1 must give way to the tab's 2, which leads to the `Discount/page`
  // answer.
  const settings = { groupTitle: '本周选品', promotionType: 1 }
  const Group = {
    setup() {
      provideGoodsGroups()
      const layout = { global: noGlobal, value: [strip] }
      return () => [
        h(DiyManyGoodsList, { value: readAs(strip, blockSettings.ManyGoodsList) }),
        h(DiyGoodsList, { diyData: layout, value: readAs(settings, blockSettings.GoodsList) }),
      ]
    },
  }
  const { tap, shows } = openScreen(Group, '/otherpages/diy/diy/diy?name=a', {
    pagecomponents: { list: [{ sku_id: 1, goods_name: '枸杞子' }] },
    'Discount/page': { list: [{ sku_id: 2, goods_name: '菊花' }] },
  })
  await shows('枸杞子')
  await tap('特价')
  await shows('菊花')
})
