/*
 * Opens the block of campaigns on a screen, alone in each of four styles and then below a strip of
 * tabs. The first test compares the whole text of the screen, so a label too many fails as well as
 * one too few. The second reads the chosen category out of the requests.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { readAs } from '@/platform/json'
import { openScreen } from '@tests/openScreen'
import { noGlobal } from '../contract'
import { blockSettings } from '../settings'
import DiyManyGoodsList from './diy-many-goods-list.vue'
import DiyTopicList from './diy-topic-list.vue'
import { provideGoodsGroups } from './goodsGroups'

/**
 * Times are in seconds. Half past midnight at +08:00 is still the day before in UTC, so a start
 * written in UTC would come out one day early.
 */
const topic = {
  topic_id: 3,
  topic_name: '感冒专场',
  is_free_shipping: 1,
  start_time: Date.parse('2026-03-05T00:30+08:00') / 1000,
  end_time: Date.parse('2026-03-08T23:59+08:00') / 1000,
}

test.each([
  [1, 1, '感冒专场'],
  [2, 2, '感冒专场'],
  [3, 1, '感冒专场活动时间:2026-03-05~2026-03-08立即查看'],
  [4, 2, '感冒专场2026-03-05~2026-03-08包邮'],
])('campaigns in style %i have %i columns, and say %s', async (style, columns, words) => {
  const value = readAs({ style }, blockSettings.Topic)
  const { page, text } = openScreen(
    () => h(DiyTopicList, { value, diyData: { global: noGlobal, value: [] } }),
    '/otherpages/diy/diy/diy?name=a',
    { 'topic/page': { list: [topic] } },
  )
  await expect.poll(text).toBe(words)
  // The class marks a list with two columns: `columns - 1` expects one such element for two
  // columns and none for one.
  expect(page.querySelectorAll('.diy-topic-list__topics--columns')).toHaveLength(columns - 1)
})

test('campaigns follow the tab of their group', async () => {
  const strip = {
    controller: 'ManyGoodsList',
    title: '专题',
    list: ['2', '3'].map((categoryId) => ({ title: `分类${categoryId}`, sources: 'category', categoryId })),
  }
  const Group = {
    setup() {
      provideGoodsGroups()
      return () => [
        h(DiyManyGoodsList, { value: readAs(strip, blockSettings.ManyGoodsList) }),
        h(DiyTopicList, {
          value: readAs({ groupTitle: '专题' }, blockSettings.Topic),
          diyData: { global: noGlobal, value: [strip] },
        }),
      ]
    },
  }
  const { tap, sentTo } = openScreen(Group, '/otherpages/diy/diy/diy?name=a', { 'topic/page': { list: [] } })
  const asked = () => sentTo('topic/page').map(({ category_id }) => category_id)
  // The first tab counts as chosen without a tap.
  await expect.poll(asked).toEqual(['2'])
  await tap('分类3')
  await expect.poll(asked).toEqual(['2', '3'])
})
