import { test } from 'vitest'
import { h } from 'vue'
import { eventually, openScreen } from '../../../../tests/support/openScreen'
import DiyIndexPage from './diy-index-page.vue'

const tree = [{ category_id: 1, category_name: '西药' }]

test.each([
  ['精选', tree, ['精选', '西药']],
  ['', tree, ['首页', '西药']],
  ['精选', { code: -1, message: '暂无分类' }, ['首页']],
])('with the first tab “%s” and the categories %j, the tabs are %j', async (title, categories, names) => {
  const { page } = openScreen(
    () => h(DiyIndexPage, { value: { title } }, () => '活动'),
    '/pages/index/index/index',
    { 'goodscategory/tree': categories },
  )
  const tabs = () => [...page.querySelectorAll('[role=tab]')].map(({ textContent }) => textContent.trim())
  await eventually(tabs).toEqual(names)
})
