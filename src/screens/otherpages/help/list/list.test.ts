import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import HelpList from './list.vue'

const article = (id: number, title: string) => ({ id, title })
const empty = { class_id: 2, class_name: '发票', child_list: [] }

test.each([
  [
    'articles',
    [{ class_id: 1, class_name: '配送', child_list: [article(3, '多久能收到货')] }, empty],
    '配送多久能收到货',
  ],
  ['only empty classes', [empty], '当前暂无帮助信息'],
  ['nothing', [], '当前暂无帮助信息'],
])('a help centre with %s reads %s', async (_, classes, text) => {
  const help = openScreen(HelpList, '/otherpages/help/list/list', { 'helpclass/lists': classes })
  await expect.poll(help.text).toBe(text)
})
