/*
 * Mounts small blocks under a parent that calls provideGoodsGroups and reads off which tab's
 * source useSourced has put into their settings. The choice travels through one reactive object,
 * keyed by the title of the strip, so a tap in a child changes the computed settings and the text
 * follows after nextTick.
 */
import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { noGlobal } from '../contract'
import { blockSettings } from '../settings'
import { provideGoodsGroups, useChosenTabs, useSourced } from './goodsGroups'

const tabs = (title: string, ...ids: string[]) => ({
  controller: 'ManyGoodsList',
  title,
  list: ids.map((categoryId) => ({ sources: 'category', categoryId })),
})
const diyData = { global: noGlobal, value: [tabs('药品', '1', '2'), tabs('器械', '3', '4'), tabs('', '5')] }

/** A button with the category of each block. A tap chooses the second tab for equipment. */
const Blocks = {
  setup() {
    const chosen = useChosenTabs()
    const blocks = ['药品', '器械', ''].map((groupTitle) =>
      useSourced({ value: readAs({ groupTitle, categoryId: '9' }, blockSettings.GoodsList), diyData }),
    )
    const choose = () => (chosen.器械 = 1)
    return () => h('button', { onClick: choose }, blocks.map(({ value }) => value.categoryId).join())
  },
}

test('tabs choose the goods of the blocks in their own group, and of no others', async () => {
  const page = mount({
    setup() {
      provideGoodsGroups()
      return () => h(Blocks)
    },
  })
  // Without a choice the index falls back to 0, so the first two blocks show 1 and 3. The third
  // keeps its own 9, because useSourced skips a strip with a falsy title.
  expect(page.textContent).toBe('1,3,9')
  page.querySelector('button')?.click()
  await nextTick()
  // Index 1 of 器械 is category 4. 药品 has no entry of its own and stays at index 0.
  expect(page.textContent).toBe('1,4,9')
})

test('a block shows the goods that the staff have picked for the chosen tab', () => {
  const list = [{ sources: 'diy', goodsId: ['7', '8'] }]
  const picked = { global: noGlobal, value: [{ controller: 'ManyGoodsList', title: '药品', list }] }
  const value = readAs({ groupTitle: '药品', goodsId: ['1'] }, blockSettings.GoodsList)
  const page = mount({
    setup() {
      provideGoodsGroups()
      const Block = () => useSourced({ value, diyData: picked }).value.goodsId.join()
      return () => h(Block)
    },
  })
  expect(page.textContent).toBe('7,8')
})
