/*
 * Checks at a width of 320 pixels how the staff screens look. Three tests pass tables of addresses
 * and expected texts to areClear, which opens each address, waits for its text and then measures
 * the screen. The last test, run once per kind of user, stretches the names and sums in the shop's
 * answers before the page gets them, and also looks for card texts behind buttons and cards at the
 * screen's edge. Those two measurements run inside the page, so they can't use anything from this
 * module.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { packages } from '../shop/catalogue/offers/bundlings.ts'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'

const app = useApp()
const work = '/subcontractingPages'

test('on a small phone, salesmen can read and tap everything about their tasks and money', async () => {
  await app.openAs('linxiao', '/')
  await areClear(app.page, {
    [`${work}/businessMyTask/businessMyTask`]: '月度单品销售任务',
    [`${work}/businessMyTask/monthlyCustomerTask`]: 'kangning',
    [`${work}/awardList/awardList`]: '奖励金额',
    [`${work}/cashOut/cashOut`]: '待提现',
    [`${work}/cashOut/list`]: '银行卡',
    [`${work}/cashOut/statistics`]: '待提现',
  })
})

test('on a small phone, salesmen can read and tap everything about their customers and goods', async () => {
  // The login is written again at each later page load, so the plain goto calls in areClear stay
  // logged in.
  await app.openAs('linxiao', '/')
  // More than fit on the screen.
  await app.changeAnswer('/onlineCustomerList*', (answer) => {
    // Copies the first customer twelve times under different usernames, from kangning0 to
    // kangning11. This must be set up before areClear opens the list.
    answer.data = Array.from({ length: 12 }, (_, index) => ({
      ...answer.data[0],
      username: `kangning${index}`,
    }))
  })
  await areClear(app.page, {
    [`${work}/customerVisits/customerVisits`]: '最近下单时间',
    [`${work}/mydataList/mydataList`]: '账号：kangning',
    [`${work}/order/order`]: '订单编号',
    [`${work}/orderDetails/orderDetails`]: '总金额',
    '/highseasPage/highseasMain/highseasMain': '边城药店',
    '/tosubcontract/combinedPackage/combinedPackage': '优惠前',
    '/tosubcontract/customerorder/list/list': '实付款',
    '/tosubcontract/huangou/list/list': '建议零售价',
    '/tosubcontract/newdiscount/list/list': '惠后约',
  })
})

test('on a small phone, the carts of customers, payouts, documents and the sales of a team can be read and tapped', async () => {
  const customer = app.memberOf('jiren').member_id
  // The shop runs in the test's own process, so the carts are filled directly, before any screen
  // asks for them.
  const { carts } = app.shop.state
  for (const name of ['马来酸氯苯那敏片', '川贝枇杷膏', '对乙酰氨基酚片'])
    carts.put(customer, mainSku(goodsNamed(name)), 37)
  for (const pack of packages.slice(0, 1)) carts.putPackage(customer, pack, 2)
  await app.openAs('linxiao', '/')
  await areClear(app.page, {
    [`${work}/businessList/cart?member_id=${customer}`]: '库存',
    [`${work}/cashOut/brokerage`]: '可提现',
    '/highseasPage/highseasMain/components/v-user-list': '请选择客户',
  })
  // The script of the first login still runs at each load, but beginLogin skips it because its
  // place, 1, is below the stored 2.
  await app.openAs('kangning', '/')
  await areClear(app.page, { [`${work}/orderDatdDetail/orderDatdDetail?name=1&goodsId=1`]: '下载' })
  // This screen only goes through isClear, without the checks of pictures, tabs and bare sums that
  // areClear adds.
  await app.page.goto('/tosubcontract/salesstatistics/team/team')
  await app.page.getByText('总金额').first().waitFor()
  await isClear(app.page)
})

/** Real customers, salesmen and goods have names as long as these. */
const longest: Partial<Record<string, string>> = {
  nickname: '浙江省杭州市西湖区康宁大药房连锁有限公司文三路第二分店',
  username: 'kangning_hangzhou_wensanlu_0002',
  salesman_name: '阿卜杜热合曼·买买提依明',
  parent_salesman_name: '阿卜杜热合曼·买买提依明',
  region_name: '巴音郭楞蒙古自治州及周边地区',
  goods_name: '[示例药业]复方氨酚烷胺胶囊（小儿型）10粒×2板×200盒/件',
}

/** Puts the longest names and large sums into an answer of the shop. */
function lengthen(data: unknown) {
  // Ends the recursion at numbers, booleans and null, which therefore keep their values. Arrays go
  // on, with their indexes as names.
  if (typeof data !== 'object' || data === null) return
  for (const [name, value] of Object.entries(data)) {
    // Sums are matched before names: "12.50" becomes 1234567.89, while "12" is looked up by its
    // field name and usually stays. Empty strings stay empty, so absent values don't appear on the
    // screen.
    if (typeof value !== 'string') lengthen(value)
    else if (/^\d+\.\d\d$/.test(value)) Reflect.set(data, name, '1234567.89')
    else if (value) Reflect.set(data, name, longest[name] ?? value)
  }
}

/** Runs in the browser. Names the texts of a card that run behind one of its buttons. */
function findCovered() {
  const cards = [...document.querySelectorAll('.app__screen :is(article, .detail-block)')]
  return cards.flatMap((card) => {
    const boxes = [...card.querySelectorAll('button')].map((button) => ({
      button,
      box: button.getBoundingClientRect(),
    }))
    // Takes only the text nodes directly inside each element, so a text isn't repeated for the
    // elements around it.
    const texts = [...card.querySelectorAll('*')].flatMap((part) =>
      [...part.childNodes].filter((node) => node instanceof Text && node.data.trim()),
    )
    return texts.flatMap((text) => {
      // A range yields one box per line of the text itself. The element's box could be as wide as
      // the card and seem to overlap.
      const range = new Range()
      range.selectNodeContents(text)
      const lines = [...range.getClientRects()]
      // A line from 100 to 205 and a button from 200 to 280 share 5 pixels across, more than 2. If
      // they also share more than 4 in height, the text counts as covered. A button's own label is
      // exempt.
      const isBehind = boxes.some(
        ({ button, box }) =>
          !button.contains(text) &&
          lines.some(
            ({ left, right, top, bottom }) =>
              Math.min(right, box.right) - Math.max(left, box.left) > 2 &&
              Math.min(bottom, box.bottom) - Math.max(top, box.top) > 4,
          ),
      )
      return isBehind ? [text.textContent] : []
    })
  })
}

/** Runs in the browser. Names the cards that touch or cross an edge of the screen. */
const findWide = () =>
  [...document.querySelectorAll('.app__screen *')]
    .filter((part) => {
      const { left, right, width } = part.getBoundingClientRect()
      // Width and rounded corners decide what a card is, whatever its class. On a screen 320 wide,
      // a card from 4 to 316 passes, and one that starts at 3 is named.
      const isCard = width > 200 && parseFloat(getComputedStyle(part).borderTopLeftRadius) >= 8
      return isCard && (left < 4 || right > innerWidth - 4)
    })
    .map((part) => part.className)

test.each<[string, string, Record<string, string>]>([
  [
    'salesmen',
    'linxiao',
    {
      [`${work}/business/business`]: '可提现',
      [`${work}/businessList/businessList?level=3`]: '客户账号',
      [`${work}/businessMyTask/businessMyTask`]: '月度订单',
      [`${work}/businessMyTask/monthlySales?task_id=1`]: '商品总价',
      [`${work}/cashOut/cashMoney`]: '待提现',
      [`${work}/mydata/mydata`]: '客户活跃情况',
      [`${work}/orderDetails/orderDetails`]: '总金额',
      '/highseasPage/highseasMain/highseasMain?type=salseman&level=3': '上次登录',
      '/tosubcontract/valet/team/team': 'ERPID',
    },
  ],
  [
    'managers',
    'heshuting',
    {
      [`${work}/awardList/awardList?salesman_id=915`]: '奖励金额',
      [`${work}/businessList/businessList?level=1`]: '月销售额',
      [`${work}/businessMyTask/itemTask`]: '单品销售额',
      [`${work}/customerVisits/customerVisits`]: '最近下单时间',
      [`${work}/order/order`]: '订单编号',
      '/highseasPage/myUserReservationInfo/myUserReservationInfo': '预约时间',
      '/otherpages/selectMember/selectMember?type=salseman': '客户等级',
    },
  ],
  [
    'the national agent',
    'quanguo',
    {
      [`${work}/businessList/q_businessList?type=salesman`]: '上级',
      [`${work}/order/q_order`]: '订单编号',
      [`${work}/region/region`]: '总销售额',
      [`${work}/statistics/statistics?type=commission`]: '业务员账号',
    },
  ],
])(
  'on a small phone, %s can read the longest names and the largest sums',
  async (_, who, screens) => {
    const { page } = app
    await app.openAs(who, '/')
    // Set up before the loop, so that each screen opened there gets the long values. The data is
    // changed in place, so nothing needs to be returned.
    await app.changeAnswer('/staff/api/**', ({ data }) => lengthen(data))
    for (const [address, text] of Object.entries(screens)) {
      await page.goto(address)
      await page.getByText(text).first().waitFor()
      await isClear(page)
      // isClear restores the size it found, which in the first round is the normal phone's, so the
      // small one is set again.
      await page.setViewportSize({ width: 320, height: 480 })
      await expect.poll(() => page.evaluate(findCovered), { message: address }).toEqual([])
      await expect.poll(() => page.evaluate(findWide), { message: address }).toEqual([])
    }
  },
  120_000,
)
