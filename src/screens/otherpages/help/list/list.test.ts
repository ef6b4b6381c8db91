/*
 * Opens the help centre with different lists of classes and checks its text and where a tap on an
 * article leads. Classes without articles are left out, and if none remains, the screen says that
 * there is no help.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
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
  // The whole text of the screen is compared, so the name of the empty class, "发票", must not show
  // up beside the others.
  const help = openScreen(HelpList, '/otherpages/help/list/list', { 'helpclass/lists': classes })
  await expect.poll(help.text).toBe(text)
})

// An article opens its own page unless `link_address` is a real address. A remark such as "无"
// doesn't count as one, so that row expects the same page as the empty one.
test.each([
  ['an article', '', '/otherpages/help/detail/detail?id=3'],
  ['an article with a remark instead of an address', '无', '/otherpages/help/detail/detail?id=3'],
  ['an outside page', 'https://example.com/help?from=app', '/otherpages/webview/webview'],
])('a tap on %s opens it', async (_, link_address, address) => {
  // The article to tap is the second in its class, so `id=3` shows that the tapped one opens and
  // not simply the first.
  const { tap } = openScreen(HelpList, '/otherpages/help/list/list', {
    'helpclass/lists': [
      {
        class_id: 1,
        class_name: '配送',
        child_list: [article(2, '怎样下单'), { ...article(3, '多久能收到货'), link_address }],
      },
    ],
  })
  await tap('多久能收到货')
  // Just a part is compared, which leaves room for a query after the path of the web view.
  expect(formatAddress(topScreen.value)).toContain(address)
})
