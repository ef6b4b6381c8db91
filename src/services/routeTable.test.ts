/*
 * Checks the titles in the table of screens from two sides. The first test compares the screens
 * with each other, so that one title doesn't stand for unrelated screens. The second compares them
 * with the texts of the customer centre's menus, by looking up the address of each menu entry.
 * Both collect the deviations in a list and compare the whole list, so a failure names the titles
 * concerned.
 */
import { expect, test } from 'vitest'
import { memberIndexLayout } from '../../shop/member/menus'
import { parseAddress } from '@/platform/screens'
import { routes } from './routeTable'

/** Titles of several screens, with a part of the addresses that these have in common. */
const shared: Record<string, RegExp> = {
  组合套餐: /combo|combined/,
  确认订单: /\/payment$/,
  商品详情: /detail$/,
  拼团分享: /share$/,
  拼单详情: /order$/,
  订单详情: /order.*detail/,
  客户卡: /member\/card/,
  账号注销: /member\/(cancel|assets)/,
  个人资料: /member\/info/,
  发票列表: /invoicelist/i,
  控销专区: /control/i,
  资质上传: /modify_face|qualificationUpload/,
  提现: /cashOut/,
  销售订单: /order$/,
  任务情况: /q_businessMyTask/,
}

test('a title tells a screen from all others, unless they do the same', () => {
  // Screens whose title is missing or empty drop out here, as both are falsy; otherwise they would
  // all count as duplicates of each other. `as const` makes each pair a tuple, which gives the
  // destructuring below its types.
  const titles = Object.entries(routes.table).flatMap(([address, screen]) =>
    screen?.title ? [[screen.title, address] as const] : [],
  )
  // For a title that isn't in `shared`, `?.` gives undefined, so any second address with it is
  // confusing. For a listed title, each address has to match on its own: one that fits doesn't
  // excuse another. For example, `/control/i` accepts both '/controlSales/goodsPage/index' and
  // '/tosubcontract/salControl/index/index', the latter only because of the `i`.
  const confusing = titles.filter(
    ([title, address]) =>
      !shared[title]?.test(address) && titles.some((other) => other[0] === title && other[1] !== address),
  )
  expect(confusing).toEqual([])
})

test('a screen has the name that the menu of the customer centre gives it', () => {
  // The roles are gone through in this order, which also determines the order of the names
  // expected below.
  const entries = (['customer', 'salesman', 'agent'] as const).flatMap(
    (role) => memberIndexLayout(role).menuList,
  )
  // An entry adds nothing if its address isn't in the table, if the screen has no title or an
  // empty one, or if both names agree. What remains reads "menu text: title".
  const names = entries.flatMap(({ text, url }) => {
    const title = routes.table[parseAddress(url).path]?.title
    return title && title !== text ? [`${text}: ${title}`] : []
  })
  // These differences are accepted. A new one fails the test, and so does one that has
  // disappeared, so the list has to be kept up to date. The Set drops repetitions between roles
  // and keeps the order of first occurrence, on which `toEqual` insists.
  expect([...new Set(names)]).toEqual([
    '每日签到: 签到有礼',
    '邀请有礼: 邀请好友',
    '余额提现: 提现记录',
    '控销管理: 控销专区',
  ])
})
